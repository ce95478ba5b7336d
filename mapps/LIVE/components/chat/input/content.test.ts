/*
 * Checks the markup of comments by parsing it as a browser would, so that the cases compare marks
 * and words rather than escaped text.
 */
import { expect, test } from 'vitest'
import { toPlainText } from 'kit/html/markup'
import { writeContent } from './content'

/** The people that a comment marks, as the room would read it, each with the words that stand out. */
function marked(content: string) {
  const { body } = new DOMParser().parseFromString(content, 'text/html')
  return [...body.querySelectorAll<HTMLElement>('span')].map(
    ({ dataset, textContent }) => `${dataset.id} ${dataset.username} ${textContent}`,
  )
}

/**
 * Ids are positions in the list, so an expected mark shows which entry made it. Of two people with
 * the same name the first takes both places, hence '0' twice.
 */
const people = (...names: string[]) =>
  names.map((replyUserName, at) => ({ replyUserId: `${at}`, replyUserName }))

test.each([
  ['one person', '@小林 几点开始', people('小林'), ['0 小林 @小林']],
  ['signs of patterns', '@a.b(c 好', people('a.b(c'), ['0 a.b(c @a.b(c']],
  [
    'a name within a name',
    '@小林子 @小林 好',
    people('小林', '小林子'),
    ['1 小林子 @小林子', '0 小林 @小林'],
  ],
  [
    'the same person twice',
    '@小林 @小林 好',
    people('小林', '小林'),
    ['0 小林 @小林', '0 小林 @小林'],
  ],
  [
    'a name like the markup around it',
    '@小林 @span 好',
    people('小林', 'span'),
    ['0 小林 @小林', '1 span @span'],
  ],
  ['markup in a name', '@"><img> 好', people('"><img>'), ['0 "><img> @"><img>']],
  ['markup in the words', '1 < 2 & <b>3</b>', people(), []],
])('%s', (_, text, replyList, marks) => {
  const content = writeContent(text, replyList)
  expect(marked(content)).toEqual(marks)
  // Neither escaping nor marking may change what was typed: the plain text has to come back
  // exactly, signs of markup included.
  expect(toPlainText(content)).toBe(text)
  expect(content).toMatch(/^<p>.*<\/p>$/)
})
