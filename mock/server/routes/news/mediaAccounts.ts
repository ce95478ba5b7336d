import { isFound, pageOf } from '../../data/common.ts'
import {
  followedBy,
  groups,
  mediaAccountsOf,
  recommendedOf,
  type MediaAccount,
} from '../../data/mediaAccounts.ts'
import {
  findMediaContent,
  mediaContentsOf,
  toRecord,
  type MediaContent,
} from '../../data/mediaContents.ts'
import { findTheme } from '../../data/themes.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

const done = { status: '200', msg: 'success' }

const followsOf = (call: Call) => followedBy(call.site!, readerOf(call))

/** An account as whoever calls sees it: a follower more, or not. */
const seenBy = (call: Call) => (account: MediaAccount) => {
  const isSubscribe = followsOf(call).has(account.id) ? 1 : 0
  return { ...account, isSubscribe, subscribeCount: account.subscribeCount + isSubscribe }
}

/** A page of the accounts that a call asks for. */
const listAccounts =
  (isAsked: (account: MediaAccount, call: Call) => boolean): Handler =>
  (call) => {
    const rows = mediaAccountsOf(call.site!).filter((account) => isAsked(account, call))
    const { list, ...counts } = pageOf(rows, call.form)
    return { ...done, ...counts, list: list.map(seenBy(call)) }
  }

/** A page of the contents that a call asks for. */
const listContents =
  (isAsked: (content: MediaContent, call: Call) => boolean): Handler =>
  (call) => {
    const rows = mediaContentsOf(call.site!).filter((content) => isAsked(content, call))
    const { list, ...counts } = pageOf(rows, call.form)
    return { ...done, ...counts, list: list.map((one) => toRecord(one, followsOf(call))) }
  }

const everything = listContents(() => true)

/** The contents of a theme, or all when none is named. */
const listHot = listContents((content, { site, form }) => {
  return !('topicId' in form) || !!findTheme(site!, form.topicId)?.contents.includes(content)
})

function tellAccount(call: Call) {
  const account = mediaAccountsOf(call.site!).find(({ id }) => id === call.form.mediaId)
  return account
    ? { ...done, ...seenBy(call)(account) }
    : { status: '404', msg: '该媒体号不存在或已停用' }
}

const follow = (does: boolean) =>
  personal((call) => {
    const { mediaId } = call.form
    if (!mediaAccountsOf(call.site!).some(({ id }) => id === mediaId)) {
      return new Refusal('该媒体号不存在')
    }
    if (does) followsOf(call).add(String(mediaId))
    else followsOf(call).delete(String(mediaId))
    return { ...done, msg: does ? '订阅成功' : '已取消订阅' }
  })

/** The host app asks whether its user follows an account, and may change that before. */
function followInApp({ site, json: { userId, mediaId, isSubscribe } }: Call) {
  const follows = followedBy(site!, String(userId))
  const id = String(mediaId)
  if (userId && isSubscribe === 1 && mediaAccountsOf(site!).some((one) => one.id === id)) {
    follows.add(id)
  }
  if (isSubscribe === 0) follows.delete(id)
  return { isSubscribe: follows.has(id) ? 1 : 0 }
}

/** Articles of a reporter, as editors know them. */
function listReporterNews({ site, query }: Call) {
  const account = mediaAccountsOf(site!).find(({ rbacUserId }) => rbacUserId === query.editorId)
  if (!query.editorId || !account) return new Refusal('记者不存在')
  const rows = mediaContentsOf(site!).filter(({ mediaId }) => mediaId === account.id)
  return { ...done, ...pageOf(rows, query) }
}

const MEDIA = '/mpapi/api/mp/media'
const CONTENT = '/mpapi/api/mp/content'
const PAGE = 'pageNum pageSize'

/** Media accounts, what they publish, and who follows them. */
export default {
  [`POST ${MEDIA}/getRecommendMediaList`]: signed((call) => ({
    ...done,
    list: recommendedOf(call.site!).map(seenBy(call)),
  })),
  [`POST ${MEDIA}/getGroupListByCode`]: signed(({ form: { code } }) => ({
    ...done,
    list: code ? groups.filter(({ pid }) => pid === code) : groups,
  })),
  [`POST ${MEDIA}/getGroupMediaListByCode`]: signedWith(
    `code ${PAGE}`,
    listAccounts(({ groupCode }, { form }) => groupCode === form.code),
  ),
  [`POST ${MEDIA}/getMediaInfoV3`]: signedWith('mediaId', tellAccount),
  [`POST ${MEDIA}/getMediaList`]: signedWith(
    `keyword ${PAGE}`,
    listAccounts(({ name }, { form }) => isFound(name, form.keyword)),
  ),
  [`POST ${MEDIA}/addSubscribe`]: signedWith('mediaId', follow(true)),
  [`POST ${MEDIA}/delSubscribe`]: signedWith('mediaId', follow(false)),
  'POST /native/follow': followInApp,
  'GET /native/accounts/:id': ({ site, params }) =>
    mediaAccountsOf(site!).find(({ id }) => id === params.id),
  [`POST ${MEDIA}/getUserSubScribeMediaList`]: signed(
    personal((call) => ({ ...done, list: [...followsOf(call)] })),
  ),
  [`POST ${MEDIA}/getMediaListByUserId`]: signedWith(
    PAGE,
    personal(listAccounts(({ id }, call) => followsOf(call).has(id))),
  ),

  [`POST ${CONTENT}/getHotContentList`]: signedWith(PAGE, listHot),
  [`POST ${CONTENT}/getHotContentListV2`]: signedWith(PAGE, everything),
  [`POST ${CONTENT}/getUserAttentionContentList`]: signedWith(
    PAGE,
    personal(listContents(({ mediaId }, call) => followsOf(call).has(mediaId))),
  ),
  [`POST ${CONTENT}/getContentListByType`]: signedWith(
    `mediaId isOwner contentTypes ${PAGE}`,
    listContents(({ mediaId, contentType }, { form }) => {
      const kinds = String(form.contentTypes).split(',')
      return mediaId === form.mediaId && kinds.includes(String(contentType))
    }),
  ),
  [`POST ${CONTENT}/getContentDetailV2`]: signedWith('contentId', ({ site, form }) => {
    const content = findMediaContent(site!, form.contentId)
    return content ? { ...done, ...content } : { status: '404', msg: '内容不存在或已删除' }
  }),

  'GET /contentapi/api/content/getContentListByEditorId': signedWith(
    `editorId ${PAGE}`,
    listReporterNews,
  ),
  /** The accounts of a recommendation card, each wrapped like a content. */
  'POST /contentapi/api/styleCard/getMpInfo': signedWith(`styleCardId keyword ${PAGE}`, (call) => {
    const rows = recommendedOf(call.site!).filter(({ name }) => isFound(name, call.form.keyword))
    const { list, ...counts } = pageOf(rows, call.form)
    return { ...done, ...counts, list: list.map((data) => ({ id: data.id, data })) }
  }),
} satisfies Family
