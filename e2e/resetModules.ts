import { vi } from 'vitest'

// Files of journeys follow each other in one process, and each begins in a world of its own.
vi.resetModules()
