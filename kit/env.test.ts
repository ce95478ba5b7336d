import { expect, test } from 'vitest'
import { getUserAgentValue } from './env'
import { runIn } from './host/playHost'

test.each([
  ['currentSiteId', 'abc'],
  ['statusBarHeight', '24'],
  ['SiteId', ''],
  ['userId', ''],
])('the token %s says %j', (name, value) => {
  runIn('Mozilla/5.0 MediaConvergenceVelmor currentSiteId/abc/x statusBarHeight/24 userId/')
  expect(getUserAgentValue(name)).toBe(value)
})
