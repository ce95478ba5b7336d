/*
 * Ties the reader's praise of one show or plan to an optimistic toggle. State and count are read
 * from the record that `show` gives and written back into the same one.
 */
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { getShowInfo, praiseShow, type PracticeShow } from '#api/shows'
import { isMarked } from '#marks'

/** The reader's praise of a show or a plan, noted in its record. */
export const useShowPraise = (kind: 'show' | 'plan', show: () => PracticeShow) =>
  useOptimisticToggle({
    key: () => `praise ${kind} ${show().id}`,
    isOn: () => isMarked(show().isPraise),
    count: () => show().praiseNum,
    save: (does) => praiseShow(kind, show(), does),
    async fetchState() {
      const [now] = await getShowInfo(kind, show().id)
      // Without a record this gives nothing, so an unknown state isn't taken for "not praised".
      return now && isMarked(now.isPraise)
    },
    // A count told by the platform wins over the computed one, even when it is 0.
    updateRecord: (does, count, told) =>
      Object.assign(show(), { isPraise: Number(does), praiseNum: told?.praiseCount ?? count }),
    successMessage: (does) => (does ? '点赞成功' : '取消点赞成功'),
  })
