import dayjs from 'dayjs'
import 'dayjs/locale/zh-cn'
import relativeTime from 'dayjs/plugin/relativeTime'

dayjs.extend(relativeTime)

/** When somebody answered: "10 分钟前", and from a day on the date, "01月31日". */
export function formatReceivedTime(time: string) {
  const date = dayjs(time).locale('zh-cn')
  if (!date.isValid()) return ''
  return dayjs().diff(date, 'hour') < 24 ? date.fromNow() : date.format('MM月DD日')
}
