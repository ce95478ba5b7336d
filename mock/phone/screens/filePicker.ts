import { createElement } from '../dom'
import { createIcon } from '../icons'
import { closeSheet, openSheet } from '../screens'
import './filePicker.css'

interface PickerOptions {
  title: string
  /** Files on the mock phone. The user can also pick files from the computer. */
  samples: File[]
  /** File types, as in the `accept` attribute of an input field. */
  accept: string
  /** Maximum number of files. */
  count?: number
}

const MEGABYTE = 2 ** 20

/** Returns the type of a file, and its size if it is large, such as `JPG 60 MB`. */
const getFileLabel = ({ name, size }: File) =>
  [name.split('.').pop()!.toUpperCase(), size > MEGABYTE && `${Math.floor(size / MEGABYTE)} MB`]
    .filter(Boolean)
    .join(' ')

/** Returns whether the file is an image that is small enough for a preview. */
const hasPreview = ({ type, size }: File) => type.startsWith('image/') && size < 10 * MEGABYTE

/** Lets the user pick files. Returns an empty list if the user closes the sheet. */
export const pickFiles = ({ title, samples, accept, count = 1 }: PickerOptions) =>
  new Promise<File[]>((resolve) => {
    const selectedFiles = new Set<File>()
    const doneButton = createElement('button', { className: 'primary', disabled: true }, '完成')
    const fileInput = createElement('input', {
      type: 'file',
      accept,
      multiple: count > 1,
      hidden: true,
    })

    function finish(files: Iterable<File>) {
      resolve([...files].slice(0, count))
      closeSheet(sheet)
    }
    function toggleFile(file: File, tile: HTMLElement) {
      if (count === 1) {
        finish([file])
        return
      }
      const wasSelected = selectedFiles.delete(file)
      if (!wasSelected && selectedFiles.size < count) selectedFiles.add(file)
      tile.classList.toggle('chosen', selectedFiles.has(file))
      doneButton.disabled = !selectedFiles.size
      doneButton.textContent = selectedFiles.size
        ? `完成（${selectedFiles.size}/${count}）`
        : '完成'
    }

    const tiles = samples.map((file) => {
      const iconName = file.type.startsWith('video/') ? 'live' : 'file'
      const preview = hasPreview(file)
        ? createElement('img', { src: URL.createObjectURL(file), alt: file.name })
        : createElement('span', {}, createIcon(iconName), file.name)
      const tile = createElement(
        'button',
        { onclick: () => toggleFile(file, tile) },
        preview,
        createElement('small', {}, getFileLabel(file)),
      )
      return tile
    })
    const computerTile = createElement(
      'button',
      { onclick: () => fileInput.click() },
      createElement('span', {}, createIcon('app'), '从电脑选择'),
    )
    fileInput.onchange = () => finish(fileInput.files!)
    doneButton.onclick = () => finish(selectedFiles)

    const sheet = openSheet(
      title,
      createElement('div', { className: 'samples' }, ...tiles, computerTile),
      fileInput,
      ...(count > 1 ? [doneButton] : []),
    )
    sheet.addEventListener('close', () => resolve([]))
  })
