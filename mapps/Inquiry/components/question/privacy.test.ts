/*
 * Checks that a question is hushed for another reader exactly when isPublic says no, and never for
 * its asker.
 */
import { expect, test } from 'vitest'
import { setUser } from 'kit/user'
import type { InquiryQuestion } from '#api/questions'
import { isHushed } from './privacy'

test.each([
  [false, true],
  [0, true],
  ['0', true],
  ['false', true],
  [true, false],
  [1, false],
  ['true', false],
  [undefined, false],
])('where the server says isPublic: %j, lists keep it from others: %s', (isPublic, isKept) => {
  const question = { userId: 7, isPublic } as unknown as InquiryQuestion
  setUser({ id: '8' })
  expect(isHushed(question)).toBe(isKept)
  // The number 7 matches '7' because ids are compared as texts.
  setUser({ id: '7' })
  expect(isHushed(question)).toBe(false)
})
