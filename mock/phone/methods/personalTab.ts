import { openPlaceholder } from '../screens/placeholder'
import { getEdition } from '../state'
import type { HostMethods } from './index'

interface ApiRequest {
  url: string
  method: 'get'
  type: 'json'
  /** Whether the host should add its public parameters. `params` contains them already. */
  public: false
  params: Record<string, string>
}

const AGREEMENTS = ['隐私政策', '用户服务协议']

/** Methods of the host app that the mini-app `zorUserCenter` calls. */
export default {
  async requestApi({ url, method, type, public: isPublic, params }: ApiRequest) {
    if (method !== 'get' || type !== 'json' || isPublic) throw new Error('不认识的请求方式')
    const fullUrl = `${getEdition().serverUrl}${url}?${new URLSearchParams(params)}`
    try {
      const response = await fetch(fullUrl)
      return await response.json()
    } catch {
      return { status: 500, msg: '网络异常' }
    }
  },
  openProtocol({ type }: { type: number }) {
    if (!AGREEMENTS[type]) throw new Error('没有这个协议')
    openPlaceholder(AGREEMENTS[type], '')
  },
} satisfies HostMethods
