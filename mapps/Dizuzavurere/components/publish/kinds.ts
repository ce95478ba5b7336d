import type { ApiResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { errorResult, type ListCheck } from 'kit/submission/deliver'
import type { SendFile } from 'kit/uploads/useAttachments'
import { addLove, getMyLoveList, type PublishedText } from '#api/alliance'
import { uploadLoveImages, uploadWishImages, type KeptPicture } from '#api/uploads'
import { addWish, getMyWishList } from '#api/wishes'
import { findLesseeId } from '#areas'
import { own } from '#identity'
import { checkTitles } from '#useSubmission'
import { readViewer } from '#useViewer'

/** In what a member's offer to the alliance and a wish differ. */
interface PublishKind {
  regionLabel: string
  regionMissing: string
  addressHint: string
  /** Whether its line says that it has to be filled in, which it has in both. */
  isAddressMarked: boolean
  addressMissing: string
  contentHint: string
  contentMissing: string
  upload: (lesseeId: string) => SendFile<KeptPicture>
  /** Whether it is the reader's own phone that others call. */
  hasOwnPhone: boolean
  question: string
  /** Whether the question stays where nobody answered. */
  stays: boolean
  send: (text: PublishedText) => Promise<ResultPair<ApiResponse>>
  /** Finds out whether a publication with this title has arrived. */
  checkList: (title: string) => ListCheck
  news: string
  failure: string
}

const LATEST = { pageNum: 1, pageSize: 10 }

export const wish: PublishKind = {
  regionLabel: '区域',
  regionMissing: '请选择区域',
  addressHint: '请输入详细地址',
  isAddressMarked: false,
  addressMissing: '请输入详细地址',
  contentHint: '请输入微心愿内容…',
  contentMissing: '请输入微心愿内容',
  upload: uploadWishImages,
  hasOwnPhone: false,
  question: '确认提交微心愿吗？',
  stays: false,
  send: (text) => addWish({ ...text, content: text.content.trim() }),
  checkList: (title) => checkTitles(() => getMyWishList(LATEST), title),
  news: '提交成功',
  failure: '提交失败，请稍后再试',
}

export const love: PublishKind = {
  regionLabel: '所在区域',
  regionMissing: '请选择所在区域',
  addressHint: '如道路、小区、门牌号',
  isAddressMarked: true,
  addressMissing: '请填写详细地址',
  contentHint: '请简单描述爱心内容（必填）',
  contentMissing: '请填写爱心内容',
  upload: uploadLoveImages,
  hasOwnPhone: true,
  question: '确认发布爱心吗？',
  stays: true,
  async send(text) {
    const viewer = await readViewer()
    if (!viewer) return [undefined, {}]
    const { isApprovedMember, loveMember, memberId } = viewer
    if (!isApprovedMember) return errorResult('当前暂无发布权限')
    const memberName = loveMember?.objName || text.userName || text.contacts
    return addLove({ ...text, memberId, memberName })
  },
  checkList: (title) =>
    checkTitles(async () => {
      const { memberId } = own.value
      const lesseeId = await findLesseeId()
      return getMyLoveList({ ...LATEST, lesseeId, memberId })
    }, title),
  news: '发布成功',
  failure: '发布失败，请稍后重试',
}
