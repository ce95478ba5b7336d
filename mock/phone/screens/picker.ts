import { make } from '../dom'
import { icon } from '../icons'
import { closeSheet, sheet } from '../screens'
import './picker.css'

interface Wish {
  title: string
  /** What stands ready in the phone. */
  samples: File[]
  /** Kinds of own files, as a file field takes them. */
  accept: string
  count?: number
}

const MEGABYTE = 2 ** 20

/** Kind and size of a file, as in `JPG 60 MB`; small ones are all alike. */
const kindOf = ({ name, size }: File) =>
  [name.split('.').pop()!.toUpperCase(), size > MEGABYTE && `${Math.floor(size / MEGABYTE)} MB`]
    .filter(Boolean)
    .join(' ')

/** Pictures that take no time to show. */
const isLight = ({ type, size }: File) => type.startsWith('image/') && size < 10 * MEGABYTE

/** Lets a person choose among the samples or their own files. Gives none when they give up. */
export const pick = ({ title, samples, accept, count = 1 }: Wish) =>
  new Promise<File[]>((done) => {
    const chosen = new Set<File>()
    const ready = make('button', { className: 'primary', disabled: true }, '完成')
    const own = make('input', { type: 'file', accept, multiple: count > 1, hidden: true })

    function finish(files: Iterable<File>) {
      done([...files].slice(0, count))
      closeSheet(panel)
    }
    function toggle(file: File, tile: HTMLElement) {
      if (count === 1) return finish([file])
      if (!chosen.delete(file) && chosen.size < count) chosen.add(file)
      tile.classList.toggle('chosen', chosen.has(file))
      ready.disabled = !chosen.size
      ready.textContent = chosen.size ? `完成（${chosen.size}/${count}）` : '完成'
    }

    const tiles = samples.map((file) => {
      const picture = isLight(file)
        ? make('img', { src: URL.createObjectURL(file), alt: file.name })
        : make('span', {}, icon(file.type.startsWith('video/') ? 'live' : 'file'), file.name)
      const kind = make('small', {}, kindOf(file))
      const tile = make('button', { onclick: () => toggle(file, tile) }, picture, kind)
      return tile
    })
    const fromComputer = make(
      'button',
      { onclick: () => own.click() },
      make('span', {}, icon('app'), '从电脑选择'),
    )
    own.onchange = () => finish(own.files!)
    ready.onclick = () => finish(chosen)

    const panel = sheet(
      title,
      make('div', { className: 'samples' }, ...tiles, fromComputer),
      own,
      ...(count > 1 ? [ready] : []),
    )
    panel.addEventListener('close', () => done([]))
  })
