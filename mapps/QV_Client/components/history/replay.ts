/*
 * Turns a history entry into a page address and has the host open it in a window. A television
 * entry brings its own route, to which the position from progressOf is added; a radio entry gets a
 * route built from its ids, without a position.
 */
import { stringifyQuery } from 'kit/pages/route'
import { toast } from 'kit/ui/toast'
import { SITE_CONFIGS } from '#editions'
import { qv } from '#host'
import type { HistoryEntry, HistoryKind } from './hostHistory'
import { progressOf } from './progress'

/** Where the one edition with these programmes publishes its mini-apps. */
const APPS = `${SITE_CONFIGS.pelsor!.BASE_URL}/h5`

/**
 * The first parameter needs "?", later ones "&": /pages/a becomes /pages/a?startSecond=7, then
 * &hideTopView=1 follows.
 */
const add = (address: string, query: string) =>
  `${address}${address.includes('?') ? '&' : '?'}${query}`

function televisionRoute(targetUrl: string, entry: HistoryEntry) {
  const { isFinished, reached } = progressOf('tv', entry)
  // A finished programme gets no startSecond, since its position would be the end.
  const route = reached && !isFinished ? add(targetUrl, `startSecond=${reached}`) : targetUrl
  return route.includes('hideTopView=1') ? route : add(route, 'hideTopView=1&isGuideBar=1')
}

function radioRoute({ programId = '', id }: HistoryEntry) {
  const query = stringifyQuery({ programId, vodId: id, hideTopView: 1, showstatusbar: 1 })
  return `/pages/broadcast/pages/programDetails/index?${query}`
}

/** Opens a programme where its viewer or listener left it. */
export function replay(kind: HistoryKind, entry: HistoryEntry) {
  if (kind === 'radio') {
    return qv.openWindow({ url: `${APPS}/broadcast/index.html#${radioRoute(entry)}` })
  }
  // Checked after the radio branch, because only television depends on targetUrl.
  if (!entry.targetUrl) return toast('记录参数不完整')
  const route = televisionRoute(entry.targetUrl, entry)
  qv.openWindow({ url: `${APPS}/QV_Client/index.html#${route}` })
}
