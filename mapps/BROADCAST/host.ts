import { createBridge } from 'kit/host'

/** Bridge to the host app. */
export const qv = createBridge()
