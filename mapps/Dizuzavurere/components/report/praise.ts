import { praiseShow, type PracticeShow } from '#api/shows'
import { useToggle } from '#useToggle'

/** The reader's praise of a show or a plan, noted in its record. */
export const useShowPraise = (kind: 'show' | 'plan', show: () => PracticeShow) =>
  useToggle({
    name: () => `praise ${kind} ${show().id}`,
    mark: () => show().isPraise,
    count: () => show().praiseNum,
    send: (does) => praiseShow(kind, show(), does),
    note: (isPraise, praiseNum) => Object.assign(show(), { isPraise, praiseNum }),
    news: (does) => (does ? '点赞成功' : '取消点赞成功'),
    failure: () => '操作失败，请稍后重试',
  })
