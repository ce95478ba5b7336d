import { createWindowOpener } from 'kit/frame/windows'

/** Opens a page in a window of its own, where the phone has windows. */
export const openWindow = createWindowOpener('QV_Client', { hideTopView: 1, showstatusbar: 0 })
