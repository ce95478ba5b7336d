import { share } from 'kit/app/share'
import { isInHost } from 'kit/host/env'
import { toast } from 'kit/ui/toast'

const TAG = /<[^>]+>/

/** The words of a text that may be markup, in one line. */
export function toPlainShareText(value: unknown, maxLength = 120) {
  const text = String(value ?? '')
  const words = TAG.test(text)
    ? new DOMParser().parseFromString(text, 'text/html').body.textContent!
    : text
  return words.replace(/\s+/g, ' ').trim().slice(0, maxLength)
}

/** The first of several texts that has words. */
export const firstPlainShareText = (values: unknown[], maxLength?: number) =>
  values.map((value) => toPlainShareText(value, maxLength)).find(Boolean) ?? ''

/** The first of several addresses that there is. */
export const firstNonEmptyText = (values: unknown[]) =>
  values.map((value) => String(value ?? '').trim()).find(Boolean) ?? ''

interface Shared {
  title?: string
  desc?: string
  link?: string
  imgUrl?: string
}

/** Passes a record's page on; tells whether there is something to pass on, and a way to do it. */
export function sharePracticeContent({ title, desc, link, imgUrl }: Shared) {
  const address = firstNonEmptyText([link])
  const canShare = isInHost() || 'share' in navigator
  if (!address || !canShare) {
    toast(address ? '当前环境暂不支持分享' : '当前暂无分享内容')
    return false
  }
  share({
    title: toPlainShareText(title, 80) || '文明实践',
    desc: toPlainShareText(desc),
    link: address,
    imgUrl: firstNonEmptyText([imgUrl]),
  })
  return true
}
