/*
 * Checks how long listeners of app events live, with an effect scope in the role of a component:
 * stopping it removes the listener registered inside, while the one registered outside any scope
 * still hears the second event.
 */
import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { emitAppEvent, onAppEvent } from './appEvents'

test('a listener is removed with its component, or never if it has none', () => {
  const globalListener = vi.fn()
  const componentListener = vi.fn()
  onAppEvent('userChange', globalListener)
  const component = effectScope()
  component.run(() => onAppEvent('userChange', componentListener))

  emitAppEvent('userChange', { id: 1 })
  component.stop()
  emitAppEvent('userChange', { id: 2 })

  expect(globalListener.mock.calls).toEqual([[{ id: 1 }], [{ id: 2 }]])
  expect(componentListener.mock.calls).toEqual([[{ id: 1 }]])
})
