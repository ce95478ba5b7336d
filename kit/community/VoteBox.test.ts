import { expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { setUser } from '../user'
import VoteBox from './VoteBox.vue'

type Answer = { done: boolean; msg?: string }

function show(vote: (optionId: string) => Promise<Answer>) {
  const place = document.createElement('div')
  const options = [
    { optionId: 'yes', optionName: '要', scale: 60 },
    { optionId: 'no', optionName: '不要' },
  ]
  createApp(VoteBox, { contentId: 'post', options, vote }).mount(place)
  const tap = async (words: string) => {
    const buttons = Array.from(place.querySelectorAll('button'))
    buttons.find(({ textContent }) => textContent.includes(words))!.click()
    await new Promise((done) => setTimeout(done))
    await nextTick()
  }
  return { tap, offersToSend: () => place.textContent.includes('提交投票') }
}

test('each reader of a phone votes once, whatever was kept there before', async () => {
  localStorage.setItem('votingCache', '{"broken')
  const vote = vi.fn(async () => ({ done: true }))
  for (const id of ['a', 'b']) {
    setUser({ id })
    const { tap, offersToSend } = show(vote)
    await tap('不要')
    await tap('提交投票')
    await tap('要')
    expect(offersToSend()).toBe(false)
  }
  expect(vote.mock.calls).toEqual([['no'], ['no']])
  expect(JSON.parse(localStorage.getItem('votingCache')!)).toEqual([
    { id: 'post', userId: 'a' },
    { id: 'post', userId: 'b' },
  ])
})

test('a vote is sent once at a time, and again when it was refused', async () => {
  setUser({ id: 'c' })
  let answer = (_: Answer) => {}
  const vote = vi.fn(
    () =>
      new Promise<Answer>((settle) => {
        answer = settle
      }),
  )
  const { tap } = show(vote)
  await tap('要')
  await tap('提交投票')
  await tap('提交投票')
  expect(vote).toHaveBeenCalledTimes(1)
  answer({ done: false, msg: '投票已结束' })
  await tap('提交投票')
  expect(vote).toHaveBeenCalledTimes(2)
  expect(document.body.textContent).toContain('投票已结束')
})
