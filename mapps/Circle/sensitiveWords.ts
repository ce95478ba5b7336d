import { confirm } from 'kit/overlays/confirm'

/** Words that a media centre doesn't want to read. */
const sensitiveWords: string[] = import.meta.env.VITE_SENSITIVE_WORDS.split(',').filter(Boolean)

/** Puts a star for every such word. */
export const sensitiveWordsReplace = (text: string, words = sensitiveWords) =>
  words.reduce((masked, word) => masked.split(word).join('*'), text)

/** Warns of such words in what somebody wrote; tells whether it is to be sent as it is. */
export async function acceptsWords(...texts: string[]) {
  const found = texts.flatMap((text) => sensitiveWords.filter((word) => text.includes(word)))
  if (!found.length) return true
  const message = `系统检测到您填写的内容含有敏感词\n敏感词：${found.join(',')}`
  return confirm(message, { title: '敏感词提醒', confirmText: '继续提交', cancelText: '返回修改' })
}
