import { useMark } from 'kit/mark'
import { getLoveInfo, praiseLove, type LoveContent } from '#api/alliance'
import { isMarked } from '#marks'

/** The reader's praise of an offer, noted in its record. */
export const useLovePraise = (love: () => LoveContent) =>
  useMark({
    name: () => `praise love ${love().id}`,
    isOn: () => isMarked(love().isPraise),
    count: () => love().praiseNum,
    send: (does) => praiseLove({ loveId: love().id, lesseeId: love().lesseeId ?? '' }, does),
    async look() {
      const [now] = await getLoveInfo(love().id)
      return now && isMarked(now.isPraise)
    },
    note: (does, count, told) =>
      Object.assign(love(), { isPraise: Number(does), praiseNum: told?.praiseCount ?? count }),
    failure: (does) => (does ? '点赞失败' : '取消点赞失败'),
  })
