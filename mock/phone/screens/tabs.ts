import { make } from '../dom'
import { icon, type IconName } from '../icons'
import { tellPages } from '../pages'
import { apps } from '../state'
import './tabs.css'

/** The mini-app that is a tab of the home screen. */
export const PERSONAL = 'zorUserCenter'

const HOME = ''
let places: Record<string, HTMLElement> = {}
let buttons: Record<string, HTMLElement> = {}

/** Shows a tab; the others stay alive. Its page comes when it is first asked for. */
export function showTab(name = HOME) {
  const place = places[name]
  if (!place) throw new Error(`没有这个标签：${name}`)
  if (name && !place.firstChild) {
    place.append(make('iframe', { src: `/mapps/${name}/index.html` }))
  }
  for (const [key, one] of Object.entries(places)) {
    one.classList.toggle('covered', key !== name)
    buttons[key]!.ariaCurrent = String(key === name)
  }
  place.parentElement?.classList.toggle('personal', name === PERSONAL)
  tellPages()
}

const button = (text: string, sign: IconName, name: string) =>
  make('button', { onclick: () => showTab(name) }, icon(sign), text)

/** The host app's own first page, and the tabs beside it, if there are any yet. */
export function tabs(first: HTMLElement) {
  if (!apps.includes(PERSONAL)) return [first]
  places = { [HOME]: first, [PERSONAL]: make('div', { className: 'place covered' }) }
  buttons = { [HOME]: button('首页', 'news', HOME), [PERSONAL]: button('我的', 'person', PERSONAL) }
  buttons[HOME]!.ariaCurrent = 'true'
  return [...Object.values(places), make('footer', {}, ...Object.values(buttons))]
}
