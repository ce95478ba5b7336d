import type { Page } from '../pages'
import comments from './comments'
import composedPages from './composedPages'
import content from './content'
import device from './device'
import files from './files'
import liveRoom from './liveRoom'
import newspaper from './newspaper'
import personalTab from './personalTab'
import points from './points'
import practice from './practice'
import radio from './radio'
import search from './search'
import settings from './settings'
import sharing from './sharing'
import shortVideos from './shortVideos'
import site from './site'
import streaming from './streaming'
import user from './user'
import windows from './windows'

/**
 * Methods of the host app that pages call, by name. A method returns its response or a promise of it. If it
 * returns `undefined` or throws an error, the page gets no response. Errors are logged.
 */
export type HostMethods = Record<string, (parameters: never, page: Page) => unknown>

export const hostMethods: HostMethods = {
  ...comments,
  ...composedPages,
  ...content,
  ...device,
  ...files,
  ...liveRoom,
  ...newspaper,
  ...personalTab,
  ...points,
  ...practice,
  ...radio,
  ...search,
  ...settings,
  ...sharing,
  ...shortVideos,
  ...site,
  ...streaming,
  ...user,
  ...windows,
}
