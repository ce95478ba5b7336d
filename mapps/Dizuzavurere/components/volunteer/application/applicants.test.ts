/*
 * Checks how reading one's own application tells a permanent refusal from a failed request.
 */
import { expect, test, vi } from 'vitest'
import { getVtApplyDetail } from '#api/volunteers'
import { readOwnApplication } from './applicants'

vi.mock('#api/volunteers', () => ({ getVtApplyDetail: vi.fn() }))
vi.mock('#dictionary', () => ({ getDictionaryName: async () => '' }))

test('who is refused an application has none, and may write one; a lost answer tells nothing', async () => {
  const ask = vi.mocked(getVtApplyDetail)
  // A permanent error counts as an answer: the result has no fields but the names, so a form can
  // begin empty.
  ask.mockResolvedValue([undefined, { status: '500', msg: '暂无申请', isPermanent: true }])
  expect(await readOwnApplication()).toEqual({ names: expect.anything() })
  // Without `isPermanent` the result stays undefined.
  ask.mockResolvedValue([undefined, {}])
  expect(await readOwnApplication()).toBeUndefined()
})
