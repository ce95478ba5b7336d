/*
 * Checks how the files of a reply are divided and how its HTML is stripped of type sizes.
 */
import { expect, test } from 'vitest'
import { sortFiles, withoutFontSizes } from './replies'

const file = (filePath: string) => ({ filePath, originalFileName: filePath })

test('pictures of a reply are told by their endings, in any case', () => {
  // 'jpg' has no dot and 'c.png.docx' ends differently, so neither is a picture.
  const files = ['a/SCAN.JPG', 'report.pdf', 'b.webp', 'jpg', 'c.png.docx'].map(file)
  const { pictures, others } = sortFiles(files)
  expect(pictures).toEqual([files[0], files[2]])
  expect(others).toEqual([files[1], files[3], files[4]])
})

test('a reply loses its type sizes and keeps its other styles', () => {
  // The upper-case property must go as well, and `&lt;` has to survive as text, not turn into
  // markup.
  const html = '<p style="font-size: 30px; color: red">a<b style="FONT-SIZE:9px">b &lt; c</b></p>'
  const shown = document.createElement('div')
  shown.innerHTML = withoutFontSizes(html)
  const [first, second] = Array.from(shown.querySelectorAll<HTMLElement>('p, b'))
  expect([first!.style.fontSize, second!.style.fontSize]).toEqual(['', ''])
  expect(first!.style.color).toBe('red')
  expect(shown.textContent).toBe('ab < c')
})
