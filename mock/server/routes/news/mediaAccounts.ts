import { matchesKeywords, paginate } from '../../data/common.ts'
import {
  accountGroups,
  followedAccountIds,
  mediaAccountsOf,
  recommendedAccounts,
  type MediaAccount,
} from '../../data/mediaAccounts.ts'
import {
  findMediaContent,
  mediaContentsOf,
  toListItem,
  type MediaContent,
} from '../../data/mediaContents.ts'
import { findTheme } from '../../data/themes.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const success = { status: '200', msg: 'success' }

/** Returns the ids of the accounts that the current user follows. */
const userAccountIdsOf = (request: MockRequest) =>
  followedAccountIds(request.edition!, userIdOf(request))

/**
 * Returns an account with the field `isSubscribe`: 1 if the current user follows the account, otherwise 0.
 * If the user follows the account, `subscribeCount` includes the user.
 */
function toAccountResponse(request: MockRequest, account: MediaAccount) {
  const isSubscribe = userAccountIdsOf(request).has(account.id) ? 1 : 0
  return { ...account, isSubscribe, subscribeCount: account.subscribeCount + isSubscribe }
}

/** Creates a handler that responds with a page of the accounts for which `isIncluded` returns `true`. */
const handleAccountList =
  (isIncluded: (account: MediaAccount, request: MockRequest) => boolean): Handler =>
  (request) => {
    const accounts = mediaAccountsOf(request.edition!).filter((account) =>
      isIncluded(account, request),
    )
    const { list, ...counts } = paginate(accounts, request.form)
    return {
      ...success,
      ...counts,
      list: list.map((account) => toAccountResponse(request, account)),
    }
  }

/** Creates a handler that responds with a page of the contents for which `isIncluded` returns `true`. */
const handleContentList =
  (isIncluded: (content: MediaContent, request: MockRequest) => boolean): Handler =>
  (request) => {
    const contents = mediaContentsOf(request.edition!).filter((content) =>
      isIncluded(content, request),
    )
    const { list, ...counts } = paginate(contents, request.form)
    return {
      ...success,
      ...counts,
      list: list.map((content) => toListItem(content, userAccountIdsOf(request))),
    }
  }

/** Lists the contents of the theme `topicId`, or all contents if the request has no such field. */
const listThemeContents = handleContentList((content, { edition, form }) => {
  return !('topicId' in form) || !!findTheme(edition!, form.topicId)?.contents.includes(content)
})

function getAccount(request: MockRequest) {
  const account = mediaAccountsOf(request.edition!).find(({ id }) => id === request.form.mediaId)
  return account
    ? { ...success, ...toAccountResponse(request, account) }
    : { status: '404', msg: '该媒体号不存在或已停用' }
}

/** Creates a handler with which users follow or unfollow an account. */
const setFollowed = (isFollowed: boolean) =>
  requireLogin((request) => {
    const { mediaId } = request.form
    if (!mediaAccountsOf(request.edition!).some(({ id }) => id === mediaId)) {
      return new Rejection('该媒体号不存在')
    }
    if (isFollowed) userAccountIdsOf(request).add(String(mediaId))
    else userAccountIdsOf(request).delete(String(mediaId))
    return { ...success, msg: isFollowed ? '订阅成功' : '已取消订阅' }
  })

/**
 * Follows an account if `isSubscribe` is 1, and unfollows it if it is 0. Returns whether the user follows the
 * account now. Called by the mock host.
 */
function followInHost({ edition, json: { userId, mediaId, isSubscribe } }: MockRequest) {
  const userAccountIds = followedAccountIds(edition!, String(userId))
  const accountId = String(mediaId)
  const canFollow = userId && mediaAccountsOf(edition!).some(({ id }) => id === accountId)
  if (isSubscribe === 1 && canFollow) userAccountIds.add(accountId)
  if (isSubscribe === 0) userAccountIds.delete(accountId)
  return { isSubscribe: userAccountIds.has(accountId) ? 1 : 0 }
}

/** Lists the contents of a reporter. `editorId` is the reporter's id in the editorial system. */
function listReporterContents({ edition, query }: MockRequest) {
  const account = mediaAccountsOf(edition!).find(({ rbacUserId }) => rbacUserId === query.editorId)
  if (!query.editorId || !account) return new Rejection('记者不存在')
  const contents = mediaContentsOf(edition!).filter(({ mediaId }) => mediaId === account.id)
  return { ...success, ...paginate(contents, query) }
}

/** Lists the media accounts on a card. Like contents, they are in the format `{ id, data }`. */
function listCardAccounts({ edition, form }: MockRequest) {
  const accounts = recommendedAccounts(edition!).filter(({ name }) =>
    matchesKeywords(name, form.keyword),
  )
  const { list, ...counts } = paginate(accounts, form)
  return { ...success, ...counts, list: list.map((data) => ({ id: data.id, data })) }
}

const ACCOUNT_API = '/mpapi/api/mp/media'
const CONTENT_API = '/mpapi/api/mp/content'
const PAGE_FIELDS = 'pageNum pageSize'

/** Media accounts, their contents and their followers. */
export default {
  [`POST ${ACCOUNT_API}/getRecommendMediaList`]: requireSignature((request) => ({
    ...success,
    list: recommendedAccounts(request.edition!).map((account) =>
      toAccountResponse(request, account),
    ),
  })),
  [`POST ${ACCOUNT_API}/getGroupListByCode`]: requireSignature(({ form: { code } }) => ({
    ...success,
    list: code ? accountGroups.filter(({ pid }) => pid === code) : accountGroups,
  })),
  [`POST ${ACCOUNT_API}/getGroupMediaListByCode`]: requireSignedFields(
    `code ${PAGE_FIELDS}`,
    handleAccountList(({ groupCode }, { form }) => groupCode === form.code),
  ),
  [`POST ${ACCOUNT_API}/getMediaInfoV3`]: requireSignedFields('mediaId', getAccount),
  [`POST ${ACCOUNT_API}/getMediaList`]: requireSignedFields(
    `keyword ${PAGE_FIELDS}`,
    handleAccountList(({ name }, { form }) => matchesKeywords(name, form.keyword)),
  ),
  [`POST ${ACCOUNT_API}/addSubscribe`]: requireSignedFields('mediaId', setFollowed(true)),
  [`POST ${ACCOUNT_API}/delSubscribe`]: requireSignedFields('mediaId', setFollowed(false)),
  'POST /native/follow': followInHost,
  'GET /native/accounts/:id': ({ edition, params }) =>
    mediaAccountsOf(edition!).find(({ id }) => id === params.id),
  [`POST ${ACCOUNT_API}/getUserSubScribeMediaList`]: requireSignature(
    requireLogin((request) => ({ ...success, list: [...userAccountIdsOf(request)] })),
  ),
  [`POST ${ACCOUNT_API}/getMediaListByUserId`]: requireSignedFields(
    PAGE_FIELDS,
    requireLogin(handleAccountList(({ id }, request) => userAccountIdsOf(request).has(id))),
  ),

  [`POST ${CONTENT_API}/getHotContentList`]: requireSignedFields(PAGE_FIELDS, listThemeContents),
  [`POST ${CONTENT_API}/getHotContentListV2`]: requireSignedFields(
    PAGE_FIELDS,
    handleContentList(() => true),
  ),
  [`POST ${CONTENT_API}/getUserAttentionContentList`]: requireSignedFields(
    PAGE_FIELDS,
    requireLogin(
      handleContentList(({ mediaId }, request) => userAccountIdsOf(request).has(mediaId)),
    ),
  ),
  [`POST ${CONTENT_API}/getContentListByType`]: requireSignedFields(
    `mediaId isOwner contentTypes ${PAGE_FIELDS}`,
    handleContentList(({ mediaId, contentType }, { form }) => {
      const contentTypes = String(form.contentTypes).split(',')
      return mediaId === form.mediaId && contentTypes.includes(String(contentType))
    }),
  ),
  [`POST ${CONTENT_API}/getContentDetailV2`]: requireSignedFields(
    'contentId',
    ({ edition, form }) => {
      const content = findMediaContent(edition!, form.contentId)
      return content ? { ...success, ...content } : { status: '404', msg: '内容不存在或已删除' }
    },
  ),

  'GET /contentapi/api/content/getContentListByEditorId': requireSignedFields(
    `editorId ${PAGE_FIELDS}`,
    listReporterContents,
  ),
  'POST /contentapi/api/styleCard/getMpInfo': requireSignedFields(
    `styleCardId keyword ${PAGE_FIELDS}`,
    listCardAccounts,
  ),
} satisfies Routes
