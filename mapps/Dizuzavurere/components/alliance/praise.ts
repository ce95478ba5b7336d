import { praiseLove, praiseLoveComment, type LoveComment, type LoveContent } from '#api/love'
import { useToggle } from '#useToggle'

/** How calls name the offer that all is about. */
export interface LovePlace {
  loveId: string
  lesseeId: string
}

/** The reader's praise of an offer, noted in its record. */
export const useLovePraise = (love: () => LoveContent, place: () => LovePlace) =>
  useToggle({
    name: () => `praise love ${love().id}`,
    mark: () => love().isPraise,
    count: () => love().praiseNum,
    send: (does) => praiseLove(place(), does),
    note: (isPraise, praiseNum) => Object.assign(love(), { isPraise, praiseNum }),
    failure: (does) => (does ? '点赞失败' : '取消点赞失败'),
  })

/** Comments and answers say it in different fields. */
export const praisesOf = ({ praiseCount, praiseNum }: LoveComment) =>
  Number(praiseCount ?? praiseNum) || 0

export const useCommentPraise = (comment: () => LoveComment, place: () => LovePlace) =>
  useToggle({
    name: () => `praise love comment ${comment().id}`,
    mark: () => comment().isPraise,
    count: () => praisesOf(comment()),
    send: (does) => praiseLoveComment({ ...place(), commentId: comment().id }, does),
    note: (isPraise, praiseCount) => Object.assign(comment(), { isPraise, praiseCount }),
    failure: () => '评论点赞失败',
  })
