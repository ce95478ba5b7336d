import type { TestProject } from 'vitest/node'
import { buildApps, getAppNames } from '../tools/apps.ts'

async function build() {
  process.env.NODE_ENV = 'production' // Vitest has set it to "test", with which Vue would throw more errors
  await buildApps([...getAppNames(), 'playground'])
  process.env.NODE_ENV = 'test'
}

/**
 * Builds the apps before the tests, so that tests which you run by hand use the current sources. In watch
 * mode, builds them again before each further run. `npm test` has its own build, which `DIST` names.
 */
export default async function setup(project: TestProject) {
  if (process.env.DIST) return
  process.env.DIST = '.cache/e2e'
  await build()
  project.onTestsRerun(build)
}
