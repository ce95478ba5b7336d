import { availableParallelism } from 'node:os'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    // Ignores the steps of an e2e test that were still pending when the test failed. They reject after the
    // retry has started, and would make it fail, too.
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
