import { availableParallelism } from 'node:os'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    // If an e2e test fails, its pending steps reject a little later. These errors are ignored, because they
    // would count as failures even if the retry of the test succeeds.
    onUnhandledError: ({ name, message }) =>
      name !== 'TimeoutError' && !/browser has been closed/.test(message),
    projects: [
      {
        plugins: [vue()],
        test: {
          name: 'unit',
          include: ['{kit,mapps,mock,tools}/**/*.test.ts'],
          environment: 'happy-dom',
          pool: 'vmThreads', // starting a process for each file would take longer than the tests
          restoreMocks: true,
          unstubGlobals: true,
          testTimeout: 20_000, // the first test of a file may import a whole app
        },
      },
      {
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          globalSetup: 'e2e/buildApps.ts',
          setupFiles: 'e2e/resetModules.ts',
          isolate: false,
          testTimeout: 30_000,
          hookTimeout: 60_000,
          maxWorkers: Math.min(8, 2 * availableParallelism()), // they mostly wait for the browser
          sequence: { groupOrder: 1 }, // after the unit tests
          expect: { poll: { timeout: 10_000 } },
        },
      },
    ],
  },
})
