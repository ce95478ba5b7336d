/*
 * Walks one history through pushes, replaces and moves back, comparing the address bar and stored
 * state along the way.
 */
import { expect, test } from 'vitest'
import { createOwnHistory } from './ownHistory'

test('steps of its own stay out of the browser, which still shows where they lead', () => {
  location.hash = '#/pages/a?id=1'
  const { length } = history
  const own = createOwnHistory()
  const shown = () => [location.hash, history.state.position, history.state.opened]
  expect(own.location).toBe('/pages/a?id=1')

  own.push('/pages/b')
  own.push('/pages/c')
  own.replace('/pages/d', { opened: 7 })
  // Replacing merges into the existing state, so `opened` stays 7 and the position 2.
  own.replace('/pages/d?id=2')
  expect(shown()).toEqual(['#/pages/d?id=2', 2, 7])
  own.go(-1)
  expect(shown()).toEqual(['#/pages/b', 1, undefined])
  own.push('/pages/e')
  expect(shown()).toEqual(['#/pages/e', 2, undefined])
  // From position 2, this stops at 0 instead of -7.
  own.go(-9)
  expect(shown()).toEqual(['#/pages/a?id=1', 0, undefined])
  expect(history).toHaveLength(length)
})
