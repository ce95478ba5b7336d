import type { Page } from '../pages'
import comments from './comments'
import composed from './composed'
import content from './content'
import device from './device'
import files from './files'
import live from './live'
import newspaper from './newspaper'
import personal from './personal'
import points from './points'
import practice from './practice'
import radio from './radio'
import room from './room'
import search from './search'
import settings from './settings'
import sharing from './sharing'
import shortVideos from './shortVideos'
import site from './site'
import user from './user'
import windows from './windows'

/**
 * What the host app does when a page calls a method. It gives back the answer, or nothing where
 * the page is due none; what it throws stands in the log as a fault.
 */
export type Methods = Record<string, (parameters: never, page: Page) => unknown>

/** One method, one entry; a file holds those of one theme. */
export const methods: Methods = {
  ...comments,
  ...composed,
  ...content,
  ...device,
  ...files,
  ...live,
  ...newspaper,
  ...personal,
  ...points,
  ...practice,
  ...radio,
  ...room,
  ...search,
  ...settings,
  ...sharing,
  ...shortVideos,
  ...site,
  ...user,
  ...windows,
}
