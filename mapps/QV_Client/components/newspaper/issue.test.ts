import { ref } from 'vue'
import { expect, test } from 'vitest'
import '#stores/pinia'
import { useNewspaperStore } from '#stores/newspaper'
import { useIssue } from './issue'

const settled = () => new Promise((later) => setTimeout(later))

test('the day that was chosen last is shown, whichever answer comes last', async () => {
  const answers: Record<string, (answer?: object) => void> = {}
  const getPeriodInfo = (_code: string, date: string) =>
    new Promise((done) => (answers[date] = (answer) => done([answer])))
  Object.assign(useNewspaperStore(), { getPeriodInfo })

  const date = ref('monday')
  const { issue, state } = useIssue('a', date)
  date.value = 'sunday'
  await settled()
  answers.sunday!({ status: '200', name: 'sunday', editionList: [{}] })
  await settled()
  answers.monday!()
  await settled()
  expect(state.value).toBe('ready')
  expect(issue.value?.name).toBe('sunday')
})

test.each([
  [{ status: '200', editionList: [] }, 'empty'],
  [{ status: '404' }, 'empty'],
  [{ status: '500' }, 'failed'],
  [undefined, 'failed'],
])('the answer %j is a day that is %s', async (answer, expected) => {
  Object.assign(useNewspaperStore(), { getPeriodInfo: async () => [answer] })
  const { state } = useIssue('a', ref('monday'))
  await settled()
  expect(state.value).toBe(expected)
})
