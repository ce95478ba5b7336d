import { availableParallelism } from 'node:os'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    // What a journey still waited for when a step of it failed. Another try may pass.
    onUnhandledError: ({ name, message }) =>
      name !== 'TimeoutError' && !/browser has been closed/.test(message),
    projects: [
      {
        plugins: [vue()],
        test: {
          name: 'unit',
          include: ['{kit,mapps,mock,tools}/**/*.test.ts'],
          environment: 'happy-dom',
          pool: 'vmThreads', // a process for each file would take most of the time
          restoreMocks: true,
          unstubGlobals: true,
          testTimeout: 20_000, // the first test of a file may have to load a whole app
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
          maxWorkers: Math.min(8, 2 * availableParallelism()), // they wait half of the time
          sequence: { groupOrder: 1 }, // after the unit tests
          expect: { poll: { timeout: 10_000 } },
        },
      },
    ],
  },
})
