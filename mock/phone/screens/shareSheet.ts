/*
 * Shows a preview of a card above a row of target buttons. The buttons share one handler, which
 * closes the sheet and then branches on the label: the copy entry writes the link to the
 * clipboard, and the others only show a toast.
 */
import { createElement } from '../dom'
import { createIcon, type IconName } from '../icons'
import { closeSheet, openSheet, showToast } from '../screens'
import './shareSheet.css'

/** A link that users share, with a title, a description and an image. */
export interface ShareCard {
  title?: string
  desc?: string
  link?: string
  imgUrl?: string
}

const COPY_LINK = '复制链接'

const TARGETS: [name: string, icon: IconName][] = [
  ['微信好友', 'chat'],
  ['朋友圈', 'friends'],
  ['QQ', 'person'],
  ['微博', 'circle'],
  [COPY_LINK, 'link'],
]

/** Opens the share sheet, with a preview of the card. */
export function openShareSheet({ title = '', desc = '', link = '', imgUrl }: ShareCard) {
  async function share(target: string) {
    // `sheet` is declared further down, which works because this runs only on a tap, after
    // `openSheet` has returned.
    closeSheet(sheet)
    if (target !== COPY_LINK) {
      showToast(`已分享到${target}`)
      return
    }
    // The success toast waits for the write, so it doesn't appear if the browser refuses access to
    // the clipboard.
    await navigator.clipboard.writeText(link)
    showToast('链接已复制')
  }
  const card = createElement(
    'div',
    { className: 'card' },
    imgUrl ? createElement('img', { src: imgUrl, alt: '' }) : createIcon('link'),
    createElement('b', {}, title || '（没有标题）'),
    createElement('small', {}, desc),
    createElement('code', {}, link || '（没有链接）'),
  )
  const targetButtons = TARGETS.map(([name, iconName]) =>
    createElement(
      'button',
      {
        onclick: () => {
          void share(name)
        },
      },
      createIcon(iconName),
      name,
    ),
  )
  const sheet = openSheet(
    '分享到',
    card,
    createElement('div', { className: 'targets' }, ...targetButtons),
  )
}
