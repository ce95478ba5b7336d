/*
 * Checks that `on` ties a listener to the effect scope it is called in: after `stop`, only the
 * listener registered outside the scope hears the second event.
 */
import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { emit, on } from './events'

test('listeners hear as long as their component lives', () => {
  const kept = vi.fn()
  const bound = vi.fn()
  on('userChange', kept)
  const component = effectScope()
  component.run(() => on('userChange', bound))

  emit('userChange', { id: 1 })
  component.stop()
  emit('userChange', { id: 2 })

  expect(kept.mock.calls).toEqual([[{ id: 1 }], [{ id: 2 }]])
  expect(bound.mock.calls).toEqual([[{ id: 1 }]])
})
