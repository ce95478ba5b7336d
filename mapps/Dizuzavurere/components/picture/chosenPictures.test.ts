/*
 * Feeds readChosenPictures with objects, JSON strings and nothing at all, and expects the same
 * plain list of pictures from each shape.
 */
import { expect, test } from 'vitest'
import { readChosenPictures } from './chosenPictures'

const picture = { path: '/tmp/1.jpg', thumbnail: '' }

// A listed file without a path still counts, with an empty path; an object outside a list counts
// only if it has one.
test.each([
  [
    { list: [{ path: ' /tmp/1.jpg ', thumbBase64Data: 'AAAA' }] },
    [{ ...picture, thumbnail: 'AAAA' }],
  ],
  [{ result: { data: '{"tempFilePaths":["/tmp/1.jpg"]}' } }, [picture]],
  ['[{"localPath":"/tmp/1.jpg"}]', [picture]],
  [{ filePath: '/tmp/1.jpg' }, [picture]],
  [{ files: [{ size: 3 }] }, [{ path: '', thumbnail: '' }]],
  ['cancelled', []],
  [{}, []],
  [undefined, []],
])('%j', (answer, pictures) => expect(readChosenPictures(answer)).toEqual(pictures))
