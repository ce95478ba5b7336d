import { vi } from 'vitest'
import type { BridgeMessage } from './channel'

interface Page {
  qvAppJSBridge?: { JSCallNative(text: string): void }
  qvWebJSBridge?: { nativeCallJS(answer: object): void; needRemoveList: string[] }
}

const page = window as Page

/** Makes the page run under this user agent. */
export const runIn = (userAgent: string) => vi.stubGlobal('navigator', { userAgent })

/** Plays the host for a unit test: it answers by action name and keeps what it was sent. */
export function playHost(answers: Record<string, unknown> = {}) {
  runIn('Mozilla/5.0 MediaConvergenceVelmor')
  const messages: BridgeMessage[] = []
  const raise = (actionName = '', parameters?: unknown) =>
    page.qvWebJSBridge?.nativeCallJS({ actionName, parameters })

  page.qvAppJSBridge = {
    JSCallNative(text) {
      const message: BridgeMessage = JSON.parse(text)
      messages.push(message)
      if (message.actionName in answers) {
        raise(message.callbackActionName, answers[message.actionName])
      }
    },
  }
  return { messages, raise }
}
