/*
 * Mounts `VoteBox` for the same post with a fake `vote` function, taps its buttons by their text,
 * and checks which votes are sent and stored. `localStorage` isn't cleared between the tests, so
 * they use different users.
 */
import { expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { setUser } from '../user'
import VoteBox from './VoteBox.vue'

type VoteResult = { done: boolean; msg?: string }

function mountVoteBox(vote: (optionId: string) => Promise<VoteResult>) {
  const root = document.createElement('div')
  const options = [
    { optionId: 'yes', optionName: '要', scale: 60 },
    { optionId: 'no', optionName: '不要' },
  ]
  createApp(VoteBox, { contentId: 'post', options, vote }).mount(root)
  const tap = async (text: string) => {
    const buttons = Array.from(root.querySelectorAll('button'))
    // Takes the first button that contains the text. "不要" also contains "要", so `tap('要')` relies
    // on that option being rendered first.
    buttons.find(({ textContent }) => textContent.includes(text))!.click()
    // The timer fires after promises that are already settled have run their callbacks; `nextTick`
    // then waits for Vue to render.
    await new Promise((resolve) => setTimeout(resolve))
    await nextTick()
  }
  return { tap, hasSubmitButton: () => root.textContent.includes('提交投票') }
}

test('each user of a phone can vote once, also if the stored votes are unreadable', async () => {
  localStorage.setItem('votingCache', '{"broken')
  const vote = vi.fn(async () => ({ done: true }))
  // The vote of "a" is still stored when "b" votes, so this fails if stored votes are compared by
  // post alone.
  for (const id of ['a', 'b']) {
    setUser({ id })
    const { tap, hasSubmitButton } = mountVoteBox(vote)
    await tap('不要')
    await tap('提交投票')
    await tap('要')
    expect(hasSubmitButton()).toBe(false)
  }
  expect(vote.mock.calls).toEqual([['no'], ['no']])
  expect(JSON.parse(localStorage.getItem('votingCache')!)).toEqual([
    { id: 'post', userId: 'a' },
    { id: 'post', userId: 'b' },
  ])
})

test('further taps are ignored while a vote is being sent; a rejected vote can be sent again', async () => {
  setUser({ id: 'c' })
  let respond = (_: VoteResult) => {}
  const vote = vi.fn(
    () =>
      new Promise<VoteResult>((resolve) => {
        // Keeps the vote pending until the test calls `respond`, so the second tap happens during
        // sending.
        respond = resolve
      }),
  )
  const { tap } = mountVoteBox(vote)
  await tap('要')
  await tap('提交投票')
  await tap('提交投票')
  expect(vote).toHaveBeenCalledTimes(1)
  respond({ done: false, msg: '投票已结束' })
  await tap('提交投票')
  expect(vote).toHaveBeenCalledTimes(2)
  // `root` is never attached to the document, so the message must appear outside it.
  expect(document.body.textContent).toContain('投票已结束')
})
