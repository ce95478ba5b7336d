/*
 * Checks how a tab's settings become a source of offers with its strategy, and how they decide the
 * layout of news.
 */
import { expect, test } from 'vitest'
import { displayTypeOf, isList, sourceOf, tabsOf } from './tabs'

// A group without an id gives an empty group list, not all offers. Only a tab without a known
// search type asks for all.
test.each([
  [{ searchType: 2, searchInfo: { id: 'g' } }, { groupList: [{ key: 'g' }] }, 'choose'],
  [{ searchType: 2 }, { groupList: [] }, 'choose'],
  [{ searchType: 3, data: [{ id: 'a' }] }, { dataList: [{ id: 'a', sourceId: 'a' }] }, 'custom'],
  [{ searchType: 4, jsonUrl: '/a.json' }, { jsonUrl: '/a.json' }, 'json'],
  [undefined, {}, 'all'],
])('a tab set up as %j', (dataConfig, source, strategy) =>
  expect(sourceOf({ dataConfig })).toEqual([source, strategy]),
)

test('news stand as their tab says, and in one column only if it wants a list', () => {
  const news = (styleType?: number) => ({ dataType: 6, dataConfig: { styleType } })
  expect([1, 2, undefined].map((style) => isList(news(style)))).toEqual([true, false, false])
  // A tab's own display type comes first, then the style of its settings, then 1.
  expect([displayTypeOf({ displayType: 2 }), displayTypeOf(news(2)), displayTypeOf({})]).toEqual([
    2, 2, 1,
  ])
  expect(tabsOf({ dataList: [{ title: '身边' }] })).toMatchObject([{ name: '身边' }])
})
