/*
 * Checks what editionOf derives from a site id, for ids with an edition and without one. Rows list
 * just the fields they care about, since toMatchObject ignores the others.
 */
import { expect, test } from 'vitest'
import { editionOf } from './editions'

const { env } = import.meta
/**
 * What editionOf falls back to where an edition sets nothing of its own.
 */
const ofAll = { domain: env.VITE_LIVE_SERVER, wsUrl: env.VITE_LIVE_SOCKET, aloneDeploy: false }

test.each([
  ['', { ...ofAll, siteEnv: undefined, appSiteId: '' }],
  ['0123', { ...ofAll, siteEnv: undefined, appSiteId: '0123' }],
  // Known for its lives alone.
  [env.VITE_MEDIA_ID_OLMERA, { ...ofAll, appSiteId: env.VITE_SITE_OLMERA }],
  [env.VITE_MEDIA_ID_MEDRAN, { aloneDeploy: true, appSiteId: env.VITE_MEDIA_ID_MEDRAN }],
  [
    env.VITE_MEDIA_ID_RIVOLD_SECOND,
    { aloneDeploy: false, wsUrl: env.VITE_LIVE_SOCKET_RIVOLD, domain: env.VITE_LIVE_SERVER_RIVOLD },
  ],
  [
    env.VITE_MEDIA_ID_GELMIR,
    {
      appSiteId: env.VITE_SITE_GELMIR,
      appDownloadUrl: `${env.VITE_WEB_GELMIR}/html/download.html?siteId=${env.VITE_SITE_GELMIR}`,
    },
  ],
])('whose lives "%s" names', (siteId, edition) => {
  expect(editionOf(siteId)).toMatchObject(edition)
})
