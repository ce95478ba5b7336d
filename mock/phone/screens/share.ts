/*
 * Previews a card in a sheet and offers a fixed row of targets. A tap closes the sheet first, then
 * either copies the link to the clipboard or just shows a toast that names the target, so nothing
 * is really sent.
 */
import { make } from '../dom'
import { icon, type IconName } from '../icons'
import { closeSheet, sheet, toast } from '../screens'
import './share.css'

export interface Card {
  title?: string
  desc?: string
  link?: string
  imgUrl?: string
}

const TARGETS: [name: string, icon: IconName][] = [
  ['微信好友', 'chat'],
  ['朋友圈', 'friends'],
  ['QQ', 'person'],
  ['微博', 'circle'],
  ['复制链接', 'link'],
]

/** The share sheet, with the card that would go out. */
export function openShare({ title = '', desc = '', link = '', imgUrl }: Card) {
  async function share(target: string) {
    closeSheet(panel)
    // The label doubles as the key: this text has to match the entry in `TARGETS` exactly, or the
    // copy button would only show the toast.
    if (target !== '复制链接') return toast(`已分享到${target}`)
    await navigator.clipboard.writeText(link)
    toast('链接已复制')
  }
  const panel = sheet(
    '分享到',
    make(
      'div',
      { className: 'card' },
      imgUrl ? make('img', { src: imgUrl, alt: '' }) : icon('link'),
      make('b', {}, title || '（没有标题）'),
      make('small', {}, desc),
      make('code', {}, link || '（没有链接）'),
    ),
    make(
      'div',
      { className: 'targets' },
      ...TARGETS.map(([name, sign]) =>
        make(
          'button',
          {
            onclick: () => {
              share(name)
            },
          },
          icon(sign),
          name,
        ),
      ),
    ),
  )
}
