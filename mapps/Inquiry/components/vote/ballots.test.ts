/*
 * Checks the votes kept in localStorage: who sees which, what a second tap does and what damaged
 * lists yield. The voter is passed to noteVote, but votedButton takes the reader from user, so the
 * tests switch both.
 */
import { beforeEach, expect, test } from 'vitest'
import { user } from 'kit/user'
import { noteVote, refreshBallots, votedButton } from './ballots'

const keep = (lists: Record<string, string>) => {
  localStorage.clear()
  for (const [key, text] of Object.entries(lists)) localStorage.setItem(key, text)
  // The ballots are held in memory, so storage changed by hand counts only after this.
  refreshBallots()
}

beforeEach(() => {
  keep({})
  user.value = { id: 'lin' }
})

test('each reader of a phone has a vote of their own, and takes back no other', () => {
  noteVote('1', 'button1', 'lin')
  user.value = { id: 'chen' }
  expect(votedButton('1')).toBeUndefined()
  noteVote('1', 'button2', 'chen')
  expect(votedButton('1')).toBe('button2')
  // The same tap again removes chen's ballot; lin's stays.
  noteVote('1', 'button2', 'chen')
  expect(votedButton('1')).toBeUndefined()

  user.value = { id: 'lin' }
  refreshBallots()
  expect(votedButton('1')).toBe('button1')
  expect({ ...localStorage }).toEqual({
    btnId: '["1"]',
    btnValue: '["button1"]',
    btnUser: '["lin"]',
  })
})

test('votes from before names were kept count for everybody', () => {
  keep({ btnId: '["1","2"]', btnValue: '["button1","button2"]' })
  expect(votedButton('2')).toBe('button2')
  // The nameless ballot matches lin, so this removes it instead of adding one.
  noteVote('1', 'button1', 'lin')
  expect(votedButton('1')).toBeUndefined()
  expect(votedButton('2')).toBe('button2')
})

test.each([
  { btnId: '["1"', btnValue: '["button1"]' },
  { btnId: '["1"]', btnValue: 'null' },
  { btnId: '"1"', btnValue: '{}' },
])('damaged lists %o hold no votes', (lists) => {
  keep(lists)
  expect(votedButton('1')).toBeUndefined()
  noteVote('1', 'button2', 'lin')
  expect(votedButton('1')).toBe('button2')
})
