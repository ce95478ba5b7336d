import { expect, test, vi } from 'vitest'
import { operations } from '../host/operations'
import { FRAME_LEFT, leavePages } from './windows'

const pages = vi.hoisted(() => ({
  pageDepth: vi.fn(),
  navigateBack: vi.fn(),
  redirectTo: vi.fn(),
  navigateTo: vi.fn(),
}))
vi.mock('../pages', () => pages)
const way = vi.hoisted(() => ({ currentStep: vi.fn(), isSideFrame: vi.fn() }))
vi.mock('../pages/navigation', () => way)

const BROWSER = 'Mobile Safari/604.1'
const HOST = 'MediaConvergenceVelmor/6'

interface Place {
  depth?: number
  isColumn?: boolean
  beginsTab?: boolean
}

test.each<[string, agent: string, Place, pages: number, expected: unknown[]]>([
  ['from a page above others', HOST, { depth: 3 }, 1, ['back', 1]],
  ['by several pages', HOST, { depth: 3 }, 2, ['back', 2]],
  ['from the first page of a window', HOST, {}, 1, ['close']],
  ['by more pages than the window has', HOST, { depth: 2 }, 2, ['close']],
  ['from the first page of a column', HOST, { isColumn: true }, 1, ['tell', FRAME_LEFT, '*']],
  ['within a column', BROWSER, { depth: 2, isColumn: true }, 1, ['back', 1]],
  ['to the site that led here', BROWSER, {}, 1, ['back', 1]],
  ['to the start, where a tab began with us', BROWSER, { beginsTab: true }, 1, ['start', '/']],
  ['to the first page', BROWSER, { depth: 2, beginsTab: true }, 2, ['back', 2]],
])(
  'the way back leads %s',
  (_where, agent, { depth = 1, isColumn, beginsTab }, number, expected) => {
    const taken: unknown[] = []
    const take =
      (name: string) =>
      (...given: unknown[]) => {
        taken.push(name, ...given)
      }
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
    vi.spyOn(operations, 'closeWindow').mockImplementation(take('close'))
    vi.spyOn(window.parent, 'postMessage').mockImplementation(take('tell'))
    pages.navigateBack.mockImplementation(take('back'))
    pages.redirectTo.mockImplementation(take('start'))
    pages.pageDepth.mockReturnValue(depth)
    way.isSideFrame.mockReturnValue(isColumn)
    way.currentStep.mockReturnValue({ beginsTab })
    leavePages(number)
    expect(taken).toEqual(expected)
  },
)
