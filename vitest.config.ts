import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    projects: [
      {
        plugins: [vue()],
        test: {
          name: 'unit',
          include: ['{kit,mapps,stand-in,tools}/**/*.test.ts'],
          environment: 'happy-dom',
          restoreMocks: true,
          unstubGlobals: true,
          testTimeout: 20_000, // the first test of a file may have to load a whole app
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['journeys/**/*.journey.ts'],
          globalSetup: 'tools/sharedBrowser.ts',
          testTimeout: 30_000,
          hookTimeout: 60_000,
          retry: 1, // for a browser that a busy machine held up; the report names who needed it
          maxWorkers: 4,
          sequence: { groupOrder: 1 }, // after the unit tests
          expect: { poll: { timeout: 10_000 } },
        },
      },
    ],
  },
})
