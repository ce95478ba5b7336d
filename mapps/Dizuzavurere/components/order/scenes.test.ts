/*
 * Runs orders through titleOf and through the next step of the scene that lists them, with states
 * given as numbers and as strings.
 */
import { expect, test } from 'vitest'
import { SCENES, titleOf, type OwnScene } from './scenes'

// False and undefined are told apart by toBe: a condition that fails gives false, while a scene
// without next, or a receive order that no branch takes, gives undefined.
test.each<[OwnScene, object, title: string, next: unknown]>([
  ['my-order', { orderState: 4, score: 0 }, '【已完成】理发', '评分'],
  ['my-order', { status: '4', score: '5' }, '【已完成】理发', false],
  ['my-order', { orderState: 3 }, '【已接单】理发', false],
  ['my-service', { orderState: 1 }, '理发', undefined],
  ['dispatch', { orderState: 1 }, '【待派单】理发', '派单'],
  ['dispatch', { orderState: 2 }, '【待接单】理发', false],
  ['receive', { orderState: 9, userState: '2' }, '理发', '结单'],
  ['receive', { userState: 3 }, '理发', undefined],
  ['receive', { orderState: 2, userState: 1 }, '【待接单】理发', '接单'],
  ['receive', { orderState: 5, userState: 1 }, '【已过期】理发', undefined],
])('%s with %j reads "%s" and goes on with %j', (scene, state, title, next) => {
  const order = { id: '1', serviceName: '理发', ...state }
  expect(titleOf(order, scene)).toBe(title)
  expect(SCENES[scene].next?.(order)).toBe(next)
})
