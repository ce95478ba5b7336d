/*
 * Opens a service by its type: a mini program, a web address on the app's web page, or else a
 * message, also when the address is missing.
 */
import { toast } from 'kit/ui/toast'
import { ServiceType, type Service } from '#api/service'
import { router } from '#router'
import { openMiniProgram } from './openMiniProgram'

export function openService(service: Service) {
  const { type, url } = service
  if (type === ServiceType.MINI_PROGRAM) {
    openMiniProgram(service)
  } else if (type === ServiceType.WEB_PAGE && url) {
    router.push('web', { query: { url: encodeURIComponent(url) } })
  } else {
    toast('这项服务暂未开放')
  }
}
