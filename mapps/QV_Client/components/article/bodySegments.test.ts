/*
 * Checks how `splitBody` cuts an article's body into markup and films, and that it fits pictures
 * to the column on the way. A table compares whole segment lists; a second test limits the time
 * for long bodies with tags left open.
 */
import { expect, test } from 'vitest'
import { splitBody, type BodySegment } from './bodySegments'

const FIT = 'max-width:100%;height:auto;display:block;'
const text = (content: string): BodySegment => ({ type: 'text', content })
const video = (src: string, poster = ''): BodySegment => ({
  type: 'video',
  content: { src, poster },
})

// Blank text between two films is dropped, but whatever follows the last film is kept, even a lone
// line break. A film stays in the markup if it has no `src` in double quotes or if a line break
// comes before its closing tag.
test.each<[what: string, txt: string, segments: BodySegment[]]>([
  ['nothing', '', []],
  ['a picture', '<img src="a">', [text(`<img style="${FIT}" src="a">`)]],
  [
    'pictures with a style of their own',
    '<img src="a" style="width:50%"><img style="">',
    [text(`<img src="a" style="${FIT}width:50%"><img style="${FIT}">`)],
  ],
  ['a capital picture', '<IMG src="a">', [text('<IMG src="a">')]],
  ['single quotes', "<img style='width:50%'>", [text("<img style='width:50%'>")]],
  [
    'a film between paragraphs',
    '<p>a</p><video controls src="b.mp4" poster="b.jpg"><source src="c.mp4"></video><p>d</p>',
    [text('<p>a</p>'), video('b.mp4', 'b.jpg'), text('<p>d</p>')],
  ],
  [
    'blanks between films and at the end',
    '<video src="a"></video>\n<video src="b"></video>\n',
    [video('a'), video('b'), text('\n')],
  ],
  ['a capital film', '<VIDEO SRC="a" POSTER="b"></VIDEO>', [video('a', 'b')]],
  ['the last of several sources', '<video data-src="a" src="b"></video>', [video('b')]],
  ['an address with "&amp;"', '<video src="a?b=1&amp;c=2"></video>', [video('a?b=1&c=2')]],
  [
    'films that are no player of ours',
    '<video src=\'a\'></video><video></video><video src="b">\n</video>',
    [
      text(
        `<video style="${FIT}" src='a'></video><video style="${FIT}"></video>` +
          `<video style="${FIT}" src="b">\n</video>`,
      ),
    ],
  ],
])('%s', (_what, txt, segments) => expect(splitBody(txt)).toEqual(segments))

// Only the time counts here: 20,000 tags that never close must not make the search start over from
// each one.
test.each(['<img ', '<video src="a" ', '<video src="a">'])('a long body full of "%s"', (tag) => {
  const start = performance.now()
  splitBody(tag.repeat(20_000))
  expect(performance.now() - start).toBeLessThan(1000)
})
