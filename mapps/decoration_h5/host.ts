import { createBridge } from 'kit/host'

/** The phone, as this app speaks to it. */
export const qv = createBridge()
