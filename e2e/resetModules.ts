import { vi } from 'vitest'

// All e2e test files run in one process. Without this call they would share the mock server's data.
vi.resetModules()
