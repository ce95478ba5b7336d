import { requireSignedFields } from '../../requestFields.ts'
import type { MockRequest, Routes } from '../../server.ts'

const REASONS = ['低俗色情', '广告', '虚假新闻', '暴力', '其他']
const LIVE_STREAM = '5'

/** Accepts a viewer's complaint about a live stream. A file is required, as on the real server. */
function addTipOff({ form }: MockRequest) {
  const reasons = String(form.accusationType).split(',')
  const areReasonsValid = reasons.every((reason) => REASONS.includes(reason))
  if (!areReasonsValid) return { status: 500, msg: '请选择举报原因' }
  if (form.type !== LIVE_STREAM) return { status: 500, msg: '举报类型不正确' }
  if (!(form.files instanceof Blob)) return { status: 500, msg: '缺少文件' }
  return { status: 200, msg: 'success' }
}

export default {
  'POST /supervisionapi/api/supervision/tipOff/addTipOff': requireSignedFields(
    'title contentId type accusationType accusationReason userId',
    addTipOff,
  ),
} satisfies Routes
