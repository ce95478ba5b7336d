import { expect, test } from 'vitest'
import { baseCases } from '../../mock/server/data/practice/bases.ts'
import { stations } from '../../mock/server/data/practice/stations.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const [station] = stations

test('a station is found and read in a plain browser', async () => {
  const page = await stage.web('Dizuzavurere/index.html#/practice-station-category')
  stage.centre.trouble([{ path: 'org/getOrgDetail', kind: 'fail', times: 1 }])
  await page.getByRole('button', { name: station!.name }).first().click()
  await page.getByRole('button', { name: '点击重试' }).click()
  await page.getByText('最美志愿服务站').waitFor()
  await page.getByText('1/12').waitFor()

  // It is a picture alone.
  await page.getByRole('button', { name: '组织架构' }).click()
  const chart = page.locator('.intro-text img')
  await expect.poll(() => chart.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(750)
  await page.goBack()
  await page.getByRole('button', { name: '工作路径' }).click()
  await page.getByText('“回头看”').waitFor()
  await page.goBack()
  await page.getByRole('tab', { name: '活动报道' }).click()
  await page.locator('.show-card:visible').first().waitFor()
})

test('an introduction shows words and pictures, and does nothing', async () => {
  const page = await stage.web(
    `Dizuzavurere/index.html#/practice-base-intro?id=${baseCases.full!.id}`,
  )
  const text = page.locator('.intro-text')
  await text.getByText('“一粒米，千滴汗”，来这里插一次秧。').waitFor()
  const names = await text.evaluate((element) =>
    [...element.querySelectorAll('*')].map(({ localName, attributes }) =>
      [localName, ...Array.from(attributes, ({ name }) => name)].join(' '),
    ),
  )
  expect(names).toEqual(['p', 'p', 'a', 'a href', 'p', 'img src alt'])
  expect(await page.title()).not.toBe('脚本运行了')
})
