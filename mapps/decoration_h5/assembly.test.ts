/*
 * Runs `blocksOf` on a page whose content is JSON text, so parsing and number reading are checked
 * together.
 */
import { expect, test } from 'vitest'
import { blocksOf } from './assembly'

test('numbers that the composer wrote as texts are read once, for blocks and their tabs', () => {
  const tab = { dataType: '1', title: '2027', dataConfig: { searchType: '0', jsonUrl: '/1.json' } }
  // `' 1 '` is trimmed to 1, while `''` and `'high'` are no numbers and drop out. `instructions`
  // is set aside before the reading, so its empty height stays.
  const block = {
    type: 7,
    code: '704',
    contentExtractType: '1',
    showTitle: '0',
    showMore: ' 1 ',
    totalNum: '',
    height: 'high',
    dataList: '',
    data: [tab],
    instructions: { height: '' },
  }
  expect(blocksOf({ data: { content: JSON.stringify({ componentList: [block] }) } })).toEqual([
    {
      type: 7,
      code: '704',
      contentExtractType: '1',
      showTitle: 0,
      showMore: 1,
      data: [{ ...tab, dataType: 1, dataConfig: { searchType: 0, jsonUrl: '/1.json' } }],
      instructions: { height: '' },
    },
  ])
})
