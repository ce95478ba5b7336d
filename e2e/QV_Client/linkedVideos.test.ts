/*
 * Opens links to single videos in the web client and checks that the right one plays, or that a
 * notice appears when the ID is unknown. IDs and titles come from the mock server's own data, so
 * the test has no copies of them to keep in step.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { newsClipsOf } from '../../mock/server/data/broadcasts.ts'
import { episodesOf, findProgrammeByCode } from '../../mock/server/data/radio.ts'
import { useE2e } from '../setup.ts'
import { openRoute, topPage } from './pages.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const oldestEpisode = episodesOf(findProgrammeByCode('mw_live')!, edition).at(-1)!

const programme = findProgrammeByCode('city_live')!
/** The last clip of a day whose clips fill more than one page of the list. */
const lastClip = episodesOf(programme, edition)
  .map(({ period }) => newsClipsOf(edition, programme, period))
  .find(({ length }) => length > 12)!
  .at(-1)!
const clipQuery = `programId=${programme.id}&period=${lastClip.period}`

test.each([
  ['an old episode', oldestEpisode, 'lian-bo/index?alias=mw_live&currentId='],
  ['the last clip of a day', lastClip, `rownel-tv/detail?${clipQuery}&id=`],
  ['a clip of the evening news', lastClip, `lian-bo/fragmentList?${clipQuery}&currentId=`],
])('a link to %s opens it, or says that it is gone', async (_, { id, title }, route) => {
  const page = await e2e.openWebPage(`QV_Client/index.html#/pages/${route}${id}`)
  const player = topPage(page).locator('.player-box')
  await expect.poll(() => player.textContent()).toContain(title)

  // The route ends in `id=` or `currentId=`, so this asks for the ID 999 with the other parameters
  // unchanged.
  await openRoute(page, `/pages/${route}999`)
  await player.getByText('内容不存在或已下线').waitFor()
  // The selector names one kind of entry per page layout, and a tap on the first match must clear
  // the notice.
  await topPage(page).locator('.simulcast-row, .recording, .fragments > button').first().click()
  await player.getByText('内容不存在或已下线').waitFor({ state: 'detached' })
})
