/*
 * Checks that an issue follows the chosen day and how answers become states. The store's request
 * is replaced, in the first test by one whose answers wait under their date until the test
 * releases them.
 */
import { ref } from 'vue'
import { expect, test } from 'vitest'
import { useNewspaperStore } from '#stores/newspaper'
import { useIssue } from './issue'

/**
 * A timer runs only after the promise callbacks already waiting, so watchers and loads have moved
 * on by then.
 */
const settled = () => new Promise((later) => setTimeout(later))

test('the day that was chosen last is shown, whichever answer comes last', async () => {
  const answers: Record<string, (answer?: object) => void> = {}
  const getPeriodInfo = (_code: string, date: string) =>
    new Promise((done) => {
      answers[date] = (answer) => done(answer ? [answer] : [answer, {}])
    })
  Object.assign(useNewspaperStore(), { getPeriodInfo })

  const date = ref('monday')
  const { issue, state } = useIssue('a', date)
  date.value = 'sunday'
  await settled()
  answers.sunday!({ status: '200', name: 'sunday', editionList: [{}] })
  await settled()
  // Monday's request fails after Sunday's has succeeded, and must change neither the state nor the
  // issue.
  answers.monday!()
  await settled()
  expect(state.value).toBe('ready')
  expect(issue.value?.name).toBe('sunday')
})

test.each([
  [{ editionList: [] }, undefined, 'empty'],
  [undefined, { status: '404' }, 'empty'],
  [undefined, { status: '500' }, 'failed'],
])('the answer %j with the failure %j is a day that is %s', async (answer, failure, expected) => {
  Object.assign(useNewspaperStore(), { getPeriodInfo: async () => [answer, failure] })
  const { state } = useIssue('a', ref('monday'))
  await settled()
  expect(state.value).toBe(expected)
})
