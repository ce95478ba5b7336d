import { reactive } from 'vue'
import dayjs from 'dayjs'
import { listOf } from 'kit/api/responses'
import { once } from 'kit/utils/once'
import { getProgramPeriodsOfYearV2 } from '#api/programme'
import { formatDate } from '#utils/times'
import { yearOf } from './months'

/** The days on which a programme has episodes, asked for year by year. */
export function useEpisodeDays(code: string) {
  const days = reactive(new Set<string>())
  const years = new Map<number, () => Promise<void>>()

  async function ask(year: number) {
    const months = await listOf(getProgramPeriodsOfYearV2({ code, year }))
    if (!months) throw new Error('Nobody told the days')
    months.forEach(({ preiods = [] }) => preiods.forEach((day) => days.add(day)))
  }

  /** A year that fails or hangs is asked for again by who needs it next. */
  function loadYear(year: number) {
    const load = years.get(year) ?? once(() => ask(year))
    years.set(year, load)
    return load().catch(() => {})
  }

  const latest = (from = '', to = '9') =>
    [...days]
      .filter((day) => day >= from && day <= to)
      .sort()
      .pop()

  /** The last episode up to today; without one for two months any other, and at last today. */
  async function findLatest(today: string) {
    const earliest = formatDate(dayjs(today).subtract(60, 'day'))
    await loadYear(yearOf(today))
    if (!latest(earliest, today)) await loadYear(yearOf(earliest))
    return latest(earliest, today) ?? latest() ?? today
  }

  return { days, loadYear, findLatest }
}
