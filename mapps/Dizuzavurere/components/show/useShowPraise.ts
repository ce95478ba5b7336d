import { useMark } from 'kit/mark'
import { getShowInfo, praiseShow, type PracticeShow } from '#api/shows'
import { isMarked } from '#marks'

/** The reader's praise of a show or a plan, noted in its record. */
export const useShowPraise = (kind: 'show' | 'plan', show: () => PracticeShow) =>
  useMark({
    name: () => `praise ${kind} ${show().id}`,
    isOn: () => isMarked(show().isPraise),
    count: () => show().praiseNum,
    send: (does) => praiseShow(kind, show(), does),
    async look() {
      const [now] = await getShowInfo(kind, show().id)
      return now && isMarked(now.isPraise)
    },
    note: (does, count, told) =>
      Object.assign(show(), { isPraise: Number(does), praiseNum: told?.praiseCount ?? count }),
    news: (does) => (does ? '点赞成功' : '取消点赞成功'),
  })
