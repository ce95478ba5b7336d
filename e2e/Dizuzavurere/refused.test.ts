/*
 * Opens detail pages for a service and a base that do not exist and for a task of another
 * organisation, and expects the particular reason without a retry button.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { organisation } from '../../mock/server/data/practice/people.ts'
import { tasks } from '../../mock/server/data/practice/tasks.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const chen = accounts[1]!
const foreign = tasks.find(({ orgId }) => orgId !== organisation.id)!

test.each([
  ['/order-service-detail?id=gone', '该服务已下线'],
  ['/practice-base-detail?id=gone', '该基地已下线'],
  [`/practice-task-detail?id=${foreign.id}&type=1`, '无权查看该任务'],
])('%s tells why there is nothing, and offers no try that cannot help', async (route, reason) => {
  const { app } = await stage.inPhone('Dizuzavurere', route, { site: 'rownel', user: chen.name })
  await app.getByText(reason).waitFor()
  // `count` does not wait, so the reason must be on screen first.
  expect(await app.getByRole('button', { name: '点击重试' }).count()).toBe(0)
})
