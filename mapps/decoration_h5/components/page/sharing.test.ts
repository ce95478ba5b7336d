/*
 * Checks that `shareLink` takes private pairs out of both queries, before and behind the `#`, and
 * drops a question mark left bare.
 */
import { expect, test } from 'vitest'
import { shareLink } from './sharing'

test.each([
  [
    'https://a.example/x/?b=1&ticket=t#/?code=all&openId=o&userId=7',
    'https://a.example/x/?b=1#/?code=all',
  ],
  ['https://a.example/x/?ticket=t#/?openId=o', 'https://a.example/x/#/'],
  ['https://a.example/x/#/?code=all', 'https://a.example/x/#/?code=all'],
])('%s is shared as %s', (address, link) => expect(shareLink(address)).toBe(link))
