import { expect, test } from 'vitest'
import { nextTick } from 'vue'
import { draftOf } from './drafts'
import { setUser } from './user'

test('a text outlives the login that it needs, but not its writer', async () => {
  const draft = draftOf('post', '17')
  draft.text = '好看'
  for (const [reader, text] of [
    ['a', '好看'],
    ['b', ''],
  ] as const) {
    setUser({ id: reader })
    await nextTick()
    expect(draftOf('post', '17').text).toBe(text)
  }
})
