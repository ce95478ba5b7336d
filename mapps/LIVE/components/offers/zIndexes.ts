/**
 * z-indexes of what the producer sends at any time. It covers everything else in the room, even the dialogs of
 * `confirm`; only the captcha is above it. Pass the same number to `closeOnBack`, so that the back button closes
 * what is on top.
 */
export const SENT_CARDS = 10_002
export const RED_PACKET_RAIN = 10_003
/** Above the previous rain, which may not have ended yet. */
export const RAIN_COUNTDOWN = 10_004
