/*
 * Recasts what a volunteer shared into the nested shape of a channel's article, so that the host
 * can open it. Fields that a share doesn't carry are filled with neutral values of the expected
 * kind, and the known ones are laid over them.
 */
import type { VolunteerShareContent } from '#api/circle'
import { buildPageWindowUrl } from '#links'

/** Kinds of content that are articles. */
const ARTICLES = [1, 2, 11]
/**
 * Converted first, as the type may come as text: "2" is an article like 2.
 */
export const isArticle = ({ contentType }: VolunteerShareContent) =>
  ARTICLES.includes(Number(contentType))

/**
 * The list pattern used when a share names none, or 0.
 */
const NO_PICTURE = 4

/**
 * Makes an object with one key for each word of `names`. The value comes from a function, so that
 * each key gets an array of its own instead of sharing one.
 */
const all = <Value>(names: string, value: () => Value) =>
  Object.fromEntries(names.split(' ').map((name) => [name, value()]))

/** What the host expects of an article, although nobody knows it of a shared one. */
const unknown = () => ({
  ...all(
    'activityEndTime activityStartTime author broadcastAudio carouselColor channelCoverImgs ' +
      'channelId channelName comment createType deptId description eventTime fromLesseeId keyword ' +
      'lastpublishTime longCode m3u8Url mCarouselVideo mCarouselVideoClip mTxt marketCouponUrl ' +
      'masterChannelJsonUrl merchantId messenger moVideoOsspath moVideoPath offlineTime operator ' +
      'operatorTime pushMsg relNewsId relNewsUrl reviewerId sharePoster siteId sourceId sourceType ' +
      'sourceUrl tally txt userId',
    () => '',
  ),
  ...all(
    'addToTopicNum articleModel carousel commentCount commentType containVideo ' +
      'culturalactivitySubscribe duration footShow isCollect isComment isPaid isPraise isPush ' +
      'isRefuse isReward isShield isTop isVr ischeck isfreeze joinLib linkType mCarouselChannel ' +
      'openPraise originalOrNot payAmount pics praiseCount reviewState shareCount sort ' +
      'sourceClassify videosClipState videosState visitCount',
    () => 0,
  ),
  ...all('contentLabelAttrList picList relateNews relateTopic reporter reporterArr', () => []),
  ...all('eventPoint lables lablesNew mediaInfoApiVo', () => null),
})

/**
 * An empty id stays an empty address, as there would be nothing to open.
 */
const addressOf = (id: string, contentType: number) =>
  id && buildPageWindowUrl('/detail', { id, contentType, from: 'volunteer-circle' })

/** A shared article as channels have theirs, which is how the host opens it. */
export function articleOf(shared: VolunteerShareContent) {
  const { contentId = '', title = '', createTime, volunteerName = '', source } = shared
  const { mCoverImg = '', mCoverImg1 = '', mCoverImg2 = '', mCoverImg3 = '' } = shared
  // A missing or unreadable type becomes 0.
  const contentType = Number(shared.contentType) || 0
  // The first picture that isn't empty serves as cover, carousel and share picture alike.
  const cover = mCoverImg || mCoverImg1 || mCoverImg2 || mCoverImg3
  // Here the numbered picture goes first: with `mCoverImg` "a" and `mCoverImg1` "b", the cover is
  // "a" but the first picture "b". Each stands in for the other when that is empty.
  const first = mCoverImg1 || mCoverImg
  const url = addressOf(contentId, contentType)
  // The id joins content and time, so the same article shared at two times gives two entries. In
  // `data` the neutral values are spread first; placed later, they could overwrite known ones.
  return {
    id: `${contentId}_${createTime}`,
    contentId,
    contentType,
    siteId: '',
    notShowCarouseTitle: false,
    mediaContent: 0,
    isTop: 0,
    channelCoverImgs: {},
    mediaId: null,
    carouselColor: null,
    mediaName: null,
    mediaLogo: '',
    data: {
      ...unknown(),
      id: contentId,
      contentId,
      contentType,
      title,
      shorttitle: title,
      createtime: createTime,
      publishTime: createTime,
      mCoverImg: cover,
      mCoverImg_s: cover,
      mCarouselImg: cover,
      mCarouselImg_s: cover,
      mSharePic: cover,
      mSharePic_s: cover,
      mCoverImg1: first,
      mCoverImg1_s: first,
      mCoverImg2,
      mCoverImg2_s: mCoverImg2,
      mCoverImg3,
      mCoverImg3_s: mCoverImg3,
      mListpattern: Number(shared.mListpattern) || NO_PICTURE,
      url,
      otherUrl: url,
      userName: volunteerName,
      state: 1,
      showTitle: true,
      sourceName: volunteerName || source || '志愿圈分享',
    },
  }
}
