/*
 * Opens the station and practice base pages in a browser page without the phone, and checks
 * content that text alone cannot prove. Images are judged by their loaded size, and the
 * introduction by the elements and attributes that end up in the document.
 */
import { expect, test } from 'vitest'
import { exampleBases } from '../../mock/server/data/practice/bases.ts'
import { stations } from '../../mock/server/data/practice/stations.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()
const [station] = stations

test('in a browser, a user finds a station and reads about it', async () => {
  const page = await e2e.openWebPage('Dizuzavurere/index.html#/practice-station-category')
  // Set before the tap that opens the station, so the details fail once and load after the retry.
  e2e.server.setFaults([{ path: 'org/getOrgDetail', kind: 'fail', times: 1 }])
  await page.getByRole('button', { name: station!.name }).first().click()
  await page.getByRole('button', { name: '点击重试' }).click()
  await page.getByText('最美志愿服务站').waitFor()
  await page.getByText('1/12').waitFor()

  // The organisation chart is an image without text.
  await page.getByRole('button', { name: '组织架构' }).click()
  const chart = page.locator('.intro-text img')
  // `naturalWidth` is 0 until an image has loaded, so polling for the real width proves that the
  // chart arrived and could be decoded.
  await expect.poll(() => chart.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(750)
  await page.goBack()
  await page.getByRole('button', { name: '工作路径' }).click()
  await page.getByText('“回头看”').waitFor()
  await page.goBack()
  await page.getByRole('tab', { name: '活动报道' }).click()
  // `:visible` skips cards that are in the document but not shown.
  await page.locator('.show-card:visible').first().waitFor()
})

test('the introduction of a practice base shows text and images, but runs no scripts', async () => {
  const page = await e2e.openWebPage(
    `Dizuzavurere/index.html#/practice-base-intro?id=${exampleBases.detailed!.id}`,
  )
  const text = page.locator('.intro-text')
  await text.getByText('“一粒米，千滴汗”，来这里插一次秧。').waitFor()
  // Turns each element into its tag name followed by its attribute names, in document order: an
  // image with a source and a description becomes 'img src alt'. A script element or an event
  // handler attribute would therefore show up in the comparison.
  const tags = await text.evaluate((element) =>
    [...element.querySelectorAll('*')].map(({ localName, attributes }) =>
      [localName, ...Array.from(attributes, ({ name }) => name)].join(' '),
    ),
  )
  expect(tags).toEqual(['p', 'p', 'a', 'a href', 'p', 'img src alt'])
  // A script that had run would have given the page this title.
  expect(await page.title()).not.toBe('脚本运行了')
})
