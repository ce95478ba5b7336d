/*
 * Runs `useValidation` outside a component, once on a reactive form and once on a rule that reads
 * a plain variable, with `toast` mocked so that its last message can be checked.
 */
import { expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { toast } from '../ui/toast'
import { firstError, useValidation } from './useValidation'

vi.mock('../ui/toast', () => ({ toast: vi.fn() }))

test('after the first validation each invalid field has a message; a toast shows the first one', () => {
  const form = reactive({ title: ' ', phone: '138', pictures: [] as string[] })
  const { errorMessages, validate } = useValidation(form, {
    title: '请输入标题',
    phone: () =>
      firstError(
        [!form.phone, '请输入联系电话'],
        [form.phone.length !== 11, '请输入正确的联系电话'],
      ),
  })
  expect(errorMessages.value).toEqual({})
  expect(validate()).toBe(false)
  expect(toast).toHaveBeenLastCalledWith('请输入标题')
  expect(errorMessages.value).toEqual({ title: '请输入标题', phone: '请输入正确的联系电话' })
  // No validation follows this change: the rules read the reactive form, so `errorMessages`
  // recomputes by itself.
  Object.assign(form, { title: '修灯', phone: '13800010001' })
  expect(errorMessages.value).toEqual({})
  expect(validate()).toBe(true)
})

test('a time that has passed since the last validation is invalid', () => {
  let now = 1
  const { validate } = useValidation({}, { end: () => firstError([now > 2, '已过期']) })
  expect(validate()).toBe(true)
  // `now` isn't reactive, so this alone updates nothing. The next `validate` replaces the set of
  // validated fields, which makes `errorMessages` recompute.
  now = 3
  expect(validate()).toBe(false)
  expect(toast).toHaveBeenLastCalledWith('已过期')
})
