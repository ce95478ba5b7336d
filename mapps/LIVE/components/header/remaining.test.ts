/*
 * Checks the edges of the countdown: parts of a second are dropped, and days appear from exactly
 * 24 hours on.
 */
import { expect, test } from 'vitest'
import { formatRemaining } from './remaining'

test.each([
  [59_999, '00:00:59'],
  [86_399_000, '23:59:59'],
  [86_400_000, '1天00:00:00'],
  [((2 * 24 + 3) * 60 + 4) * 60_000 + 5000, '2天03:04:05'],
])('%i ms are read as %s', (left, text) => expect(formatRemaining(left)).toBe(text))
