import type { ReplyFile } from '#api/questions'

const isPicture = ({ filePath }: ReplyFile) => /\.(jpe?g|png|gif|bmp|webp)$/i.test(filePath)

/** The files of a reply: pictures are shown, all others by their names. */
export const sortFiles = (files: ReplyFile[] = []) => ({
  pictures: files.filter(isPicture),
  others: files.filter((file) => !isPicture(file)),
})

/** Offices paste their replies out of documents, whose type sizes suit no phone. */
export function withoutFontSizes(html = '') {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  body.querySelectorAll<HTMLElement>('[style]').forEach(({ style }) => {
    style.removeProperty('font-size')
  })
  return body.innerHTML
}
