/*
 * Checks how codes and names become tags: unknown codes vanish, unknown names stay, and repeats
 * are shown once.
 */
import { expect, test } from 'vitest'
import { resolveCategoryTags } from './facilities'

const entries = [
  { code: 1, name: '会客厅' },
  { code: '2', name: '卫生间' },
]

test.each([
  ['1，9', '会客厅、其他', ['会客厅', '其他']],
  ['2|1', '', ['卫生间', '会客厅']],
  [undefined, ' 1 / 停车场,,停车场', ['会客厅', '停车场']],
])('%s and %s', (codes, names, tags) =>
  expect(resolveCategoryTags(codes, names, entries)).toEqual(tags),
)
