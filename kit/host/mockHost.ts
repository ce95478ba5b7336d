import { vi } from 'vitest'
import type { BridgeMessage } from './messaging'

interface Globals {
  qvAppJSBridge?: { JSCallNative(messageJson: string): void }
  qvWebJSBridge?: { nativeCallJS(response: object): void; needRemoveList: string[] }
}

const globals = window as Globals

/** Sets the user agent until the end of the test. */
export const setUserAgent = (userAgent: string) => vi.stubGlobal('navigator', { userAgent })

/**
 * Simulates the host app in a unit test.
 *
 * @param responses by action name. Calls of other actions get no response.
 * @returns the messages that the page has sent, and a function that sends a response or event to the page
 */
export function mockHost(responses: Record<string, unknown> = {}) {
  setUserAgent('Mozilla/5.0 MediaConvergenceVelmor')
  const messages: BridgeMessage[] = []
  const sendToPage = (actionName = '', parameters?: unknown) =>
    globals.qvWebJSBridge?.nativeCallJS({ actionName, parameters })

  globals.qvAppJSBridge = {
    JSCallNative(messageJson) {
      const message: BridgeMessage = JSON.parse(messageJson)
      messages.push(message)
      if (message.actionName in responses) {
        sendToPage(message.callbackActionName, responses[message.actionName])
      }
    },
  }
  return { messages, sendToPage }
}
