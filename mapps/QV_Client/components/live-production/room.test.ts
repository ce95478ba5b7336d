/*
 * Checks that the token is joined with ? or & as the room's address requires, and is encoded so
 * that its own +, /, = and & survive parsing.
 */
import { expect, test } from 'vitest'
import { roomAddress } from './room'

test.each([
  ['https://media.example/live/1?from=app', '&'],
  ['https://media.example/live/1', '?'],
])('the token reaches the room %s as it is', (room, joint) => {
  const address = roomAddress(room, 'a+b/c=&d')
  expect(address.startsWith(`${room}${joint}mbktToken=`)).toBe(true)
  expect(Object.fromEntries(new URL(address).searchParams)).toMatchObject({
    mbktToken: 'a+b/c=&d',
    hideTopView: '1',
    showstatusbar: '0',
  })
})
