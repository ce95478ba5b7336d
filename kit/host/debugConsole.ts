import { once } from '../utils/once'

const loadConsole = once(async () => new (await import('vconsole')).default())

/** Opens the debug console on the page. Errors are ignored: the page works without it. */
export async function openConsole(): Promise<void> {
  await loadConsole().catch(() => {})
}

/**
 * Opens the debug console if the page's URL has the query parameter `flag` with the value 1.
 *
 * Wait for the returned promise before you mount an app. The promise never resolves at once, so that the
 * browser can send the app's first requests before a slow phone is busy with mounting.
 */
export async function openConsoleOnFlag(flag: 'debug' | 'vc'): Promise<void> {
  const [, value] = location.href.split(new RegExp(`[?&]${flag}=`))
  if (parseFloat(value ?? '') === 1) await openConsole()
  await new Promise((resolve) => setTimeout(resolve))
}
