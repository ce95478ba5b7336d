import { signedWith } from '../../requestFields.ts'
import type { Call, Family } from '../../server.ts'

const REASONS = ['低俗色情', '广告', '虚假新闻', '暴力', '其他']
const LIVE = '5'

/** Takes what somebody reports of a live; there is always a file with it. */
function takeTipOff({ form }: Call) {
  const reasons = String(form.accusationType).split(',')
  const isKnown = reasons.every((reason) => REASONS.includes(reason))
  if (!isKnown) return { status: 500, msg: '请选择举报原因' }
  if (form.type !== LIVE) return { status: 500, msg: '举报类型不正确' }
  if (!(form.files instanceof Blob)) return { status: 500, msg: '缺少文件' }
  return { status: 200, msg: 'success' }
}

/** Who watches over what is published. */
export default {
  'POST /supervisionapi/api/supervision/tipOff/addTipOff': signedWith(
    'title contentId type accusationType accusationReason userId',
    takeTipOff,
  ),
} satisfies Family
