/*
 * Opens a content's detail page from an id, a kind and a title, padding the rest of the record
 * with empty fields before the router gets it.
 */
import type { NewsRecord } from '#api/news'
import { router } from '#router'

const TEXTS = [
  'channelCode',
  'channelId',
  'createtime',
  'description',
  'logo',
  'mCarouselImg',
  'mCarouselImg_s',
  'mCoverImg',
  'mCoverImg_s',
  'mCoverImg1',
  'mCoverImg1_s',
  'mCoverImg2',
  'mCoverImg2_s',
  'mCoverImg3',
  'mCoverImg3_s',
  'mTopicLogo',
  'mediaHeadImg',
  'mediaId',
  'mediaName',
  'moVideoPath',
  'publishTime',
  'shorttitle',
  'showType',
  'sourceName',
  'tally',
  'url',
  'userName',
]
const NUMBERS = ['cardType', 'containVideo', 'isTop', 'mListpattern', 'pics']

/**
 * Gives every name the same value: `each(['a', 'b'], 0)` is `{ a: 0, b: 0 }`. An array would be
 * shared between the fields, so `list` and `picList` are written out below.
 */
const each = <Value>(names: string[], value: Value) =>
  Object.fromEntries(names.map((name) => [name, value]))

/** Opens a content of which only the kind and the title are known; hosts expect the whole record. */
export function openContent(id: string, contentType: number, title = '') {
  const blank = { ...each(TEXTS, ''), ...each(NUMBERS, 0), list: [], picList: [] }
  router.goNewsDetail({
    id,
    contentId: id,
    contentType,
    isTop: 0,
    data: { ...blank, id, contentType, title },
  } as unknown as NewsRecord)
}
