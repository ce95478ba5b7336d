import { openNative } from '../screens/native'
import { edition } from '../state'
import type { Methods } from './index'

interface Request {
  url: string
  method: 'get'
  type: 'json'
  /** Whether the host app is to complete the parameters; here the page had that done before. */
  public: false
  params: Record<string, string>
}

const AGREEMENTS = ['隐私政策', '用户服务协议']

/** What the host app does for its personal tab. */
export default {
  async requestApi({ url, method, type, public: isPublic, params }: Request) {
    if (method !== 'get' || type !== 'json' || isPublic) throw new Error('不认识的请求方式')
    const answer = fetch(`${edition().subDomain}${url}?${new URLSearchParams(params)}`)
    return answer.then((it) => it.json()).catch(() => ({ status: 500, msg: '网络异常' }))
  },
  openProtocol({ type }: { type: number }) {
    if (!AGREEMENTS[type]) throw new Error('没有这个协议')
    openNative(AGREEMENTS[type], '')
  },
} satisfies Methods
