import { effectScope, reactive } from 'vue'
import dayjs from 'dayjs'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { once } from 'kit/utils/once'
import { getProgramPeriodsOfYearV2 } from '#api/programme'
import { formatDate } from '#utils/times'
import { yearOf } from './months'

/** The days on which a programme has episodes. They are loaded year by year. */
export function useEpisodeDays(code: string) {
  const days = reactive(new Set<string>())
  const scope = effectScope()
  const years = new Map<number, ReturnType<typeof createYear>>()

  function createYear(year: number) {
    const fetchYear = once(async () => {
      const months = await listOf(getProgramPeriodsOfYearV2({ code, year }))
      if (!months) throw new Error(`The days of ${year} could not be loaded`)
      months.forEach(({ preiods = [] }) => preiods.forEach((day) => days.add(day)))
      return months
    })
    return scope.run(() => retryInBackground(useLoad(() => fetchYear().catch(() => undefined))))!
  }

  /**
   * Loads the days of a year if they aren't known. After an error, they are loaded again by themselves. Returns
   * whether they are known.
   */
  async function loadYear(year: number) {
    const load = years.get(year) ?? createYear(year)
    years.set(year, load)
    await load.refresh()
    return load.state.value !== 'failed'
  }

  const latest = (from = '', to = '9') =>
    [...days]
      .filter((day) => day >= from && day <= to)
      .sort()
      .pop()

  /**
   * Returns the latest day with an episode up to today. If there is none in the last two months, returns any other
   * day with an episode, or today if there are none at all. `undefined` if the days couldn't be loaded.
   */
  async function findLatest(today: string) {
    const earliest = formatDate(dayjs(today).subtract(60, 'day'))
    if (!(await loadYear(yearOf(today)))) return
    const recentDay = latest(earliest, today)
    if (recentDay) return recentDay
    if (!(await loadYear(yearOf(earliest)))) return
    return latest(earliest, today) ?? latest() ?? today
  }

  return { days, loadYear, findLatest }
}
