import { createBridge } from 'kit/host'

/** The phone, as this view speaks to it. */
export const qv = createBridge()

/** The namespace under which pages reach the phone. */
export const qma = { qv }
