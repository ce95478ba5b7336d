/*
 * Binds an offer's praise to the shared optimistic toggle, reading from and writing to the same
 * record.
 */
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { getLoveInfo, praiseLove, type LoveContent } from '#api/alliance'
import { isMarked } from '#marks'

/** The reader's praise of an offer, noted in its record. */
export const useLovePraise = (love: () => LoveContent) =>
  useOptimisticToggle({
    key: () => `praise love ${love().id}`,
    isOn: () => isMarked(love().isPraise),
    count: () => love().praiseNum,
    save: (does) => praiseLove({ loveId: love().id, lesseeId: love().lesseeId ?? '' }, does),
    async fetchState() {
      const [now] = await getLoveInfo(love().id)
      // A failed lookup gives undefined, not false, so it isn't taken for an offer without praise.
      return now && isMarked(now.isPraise)
    },
    // The count from the answer wins over the one computed here.
    updateRecord: (does, count, told) =>
      Object.assign(love(), { isPraise: Number(does), praiseNum: told?.praiseCount ?? count }),
    errorMessage: (does) => (does ? '点赞失败' : '取消点赞失败'),
  })
