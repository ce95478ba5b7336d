import { vi } from 'vitest'

// All e2e test files run in one process. Without this they would share the data of the mock server.
vi.resetModules()
