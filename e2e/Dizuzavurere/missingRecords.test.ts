/*
 * Opens pages whose record is gone or belongs to others, and expects a reason instead of a retry
 * button, as trying again would not help.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { organisation } from '../../mock/server/data/practice/people.ts'
import { tasks } from '../../mock/server/data/practice/tasks.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { openPractice } = usePracticeE2e()
const chen = accounts[1]!
/**
 * Exists, unlike the ids `gone`, but belongs to another organisation, so the refusal is about
 * rights.
 */
const otherTask = tasks.find(({ orgId }) => orgId !== organisation.id)!

test.each([
  ['/order-service-detail?id=gone', '该服务已下线'],
  ['/practice-base-detail?id=gone', '该基地已下线'],
  [`/practice-task-detail?id=${otherTask.id}&type=1`, '无权查看该任务'],
])(
  'a user who opens %s sees why there is no content, and no retry button',
  async (route, reason) => {
    const { app } = await openPractice(route, chen.name)
    await app.getByText(reason).waitFor()
    expect(await app.getByRole('button', { name: '点击重试' }).count()).toBe(0)
  },
)
