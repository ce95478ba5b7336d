/*
 * Runs `leavePages` through a table of positions and checks which way out it takes. Each case sets
 * the user agent, the page depth and the two flags, and every exit writes its name and arguments
 * to one list. Comparing the whole list also shows that no second exit was taken.
 */
import { expect, test, vi } from 'vitest'
import { operations } from '../host/operations'
import { LEAVE_FRAME_MESSAGE, leavePages } from './windows'

/**
 * Vitest moves `vi.mock` above the imports, so what its factory returns has to be created in
 * `vi.hoisted`.
 */
const pages = vi.hoisted(() => ({
  getPageDepth: vi.fn(),
  navigateBack: vi.fn(),
  redirectTo: vi.fn(),
  navigateTo: vi.fn(),
}))
vi.mock('../pages', () => pages)
const navigation = vi.hoisted(() => ({ getCurrentEntry: vi.fn(), isSideFrame: vi.fn() }))
vi.mock('../pages/navigation', () => navigation)

const BROWSER = 'Mobile Safari/604.1'
const HOST = 'MediaConvergenceVelmor/6'

interface Position {
  pageDepth?: number
  isSideFrame?: boolean
  isTabStart?: boolean
}

// `leavePages` goes back at once only if the depth is greater than `count`. Depth 2 with count 2
// therefore closes the window in the host. In a browser it still goes back 2, even with
// `isTabStart`, because the start page is opened only at depth 1.
test.each<[string, userAgent: string, Position, count: number, expected: unknown[]]>([
  ['goes back one page', HOST, { pageDepth: 3 }, 1, ['navigateBack', 1]],
  ['goes back several pages', HOST, { pageDepth: 3 }, 2, ['navigateBack', 2]],
  ['closes the window on its first page', HOST, {}, 1, ['closeWindow']],
  ['closes a window that has fewer pages', HOST, { pageDepth: 2 }, 2, ['closeWindow']],
  [
    'tells the parent window on the first page of a side frame',
    HOST,
    { isSideFrame: true },
    1,
    ['postMessage', LEAVE_FRAME_MESSAGE, '*'],
  ],
  [
    'goes back one page inside a side frame',
    BROWSER,
    { pageDepth: 2, isSideFrame: true },
    1,
    ['navigateBack', 1],
  ],
  ['returns to the site that linked here', BROWSER, {}, 1, ['navigateBack', 1]],
  [
    'opens the start page if the tab was opened with this app',
    BROWSER,
    { isTabStart: true },
    1,
    ['redirectTo', '/'],
  ],
  [
    'returns to the first page',
    BROWSER,
    { pageDepth: 2, isTabStart: true },
    2,
    ['navigateBack', 2],
  ],
])('leaving pages %s', (_, userAgent, position, count, expected) => {
  const { pageDepth = 1, isSideFrame, isTabStart } = position
  const calls: unknown[] = []
  const recordCall =
    (name: string) =>
    (...args: unknown[]) => {
      calls.push(name, ...args)
    }
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  vi.spyOn(operations, 'closeWindow').mockImplementation(recordCall('closeWindow'))
  vi.spyOn(window.parent, 'postMessage').mockImplementation(recordCall('postMessage'))
  pages.navigateBack.mockImplementation(recordCall('navigateBack'))
  pages.redirectTo.mockImplementation(recordCall('redirectTo'))
  pages.getPageDepth.mockReturnValue(pageDepth)
  // Set in each case, even to `undefined`, so that no flag carries over from the case before.
  navigation.isSideFrame.mockReturnValue(isSideFrame)
  navigation.getCurrentEntry.mockReturnValue({ isTabStart })
  leavePages(count)
  expect(calls).toEqual(expected)
})
