import { mock } from 'node:test'

/**
 * Time on the clocks of the browser and of the mock server in all screenshots, so that they can be compared.
 */
export const NOW = new Date(2026, 2, 12, 10)

// Importing this file stops the clock of this process. Import it before the mocks, because they read the
// clock while they are imported.
mock.timers.enable({ apis: ['Date'], now: NOW })
