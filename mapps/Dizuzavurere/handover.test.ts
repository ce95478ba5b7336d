/*
 * Checks that handed-over records are taken once, and only by the reader they were given to.
 */
import { beforeEach, expect, test } from 'vitest'
import { user } from 'kit/user'
import { handOver, takeOver } from './handover'

beforeEach(() => localStorage.clear())

test('a page takes what a list gave the same reader, once', () => {
  user.value = { id: 'wang' }
  handOver('order 1', { id: 1 })
  handOver('order 2', { id: 2 })

  user.value = { id: 'lin' }
  expect(takeOver('order 1')).toBeUndefined()
  user.value = { id: 'wang' }
  expect(takeOver('order 1')).toEqual({ id: 1 })
  expect(takeOver('order 1')).toBeUndefined()

  // Storing keeps only the current reader's records, so handing over order 3 as a guest drops
  // order 2 of "wang".
  user.value = {}
  handOver('order 3', { id: 3 })
  expect(takeOver('order 3')).toEqual({ id: 3 })
  user.value = { id: 'wang' }
  expect(takeOver('order 2'), 'after another reader').toBeUndefined()
})
