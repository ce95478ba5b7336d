import { createPageLoader } from 'kit/api/responses'
import { formatTime } from 'kit/utils/format'
import { latestQuestions } from '#ahead'
import { getHotContentList, getLatestReply, type Classes } from '#api/questions'

const WEEK = 7 * 24 * 60 * 60 * 1000

/** The days of the last week, as the server names them. */
function lastWeek() {
  const now = Date.now()
  const [startTime, endTime] = [now - WEEK, now].map((time) => formatTime(time, 'YYYY-MM-DD'))
  return { startTime: startTime!, endTime: endTime! }
}

/** The ways in which the home page orders questions, narrowed to what `classes` then says. */
export const feedsOf = (classes: () => Classes) => {
  const all = () => ({ businessType: 1, ...classes() }) as const
  const latest = () => ({ ...all(), byMe: false }) as const
  return [
    { name: '最新发布', load: createPageLoader(latestQuestions.fetch, { query: latest }) },
    { name: '最新回复', load: createPageLoader(getLatestReply, { query: latest }) },
    {
      name: '当前最热',
      load: createPageLoader(getHotContentList, { query: () => ({ ...all(), ...lastWeek() }) }),
    },
  ]
}
