// Ids of live rooms on the mock server. Each name says what is special about the room.

/** Landscape live stream, on air, with most features. */
export const DEFAULT_ROOM = 4043
/** Portrait live stream, on air. */
export const PORTRAIT_ROOM = 4001
/** Portrait room that shows a recorded video as if it were a live stream. */
export const RECORDED_VIDEO_ROOM = 4002
/** Landscape live stream that starts three minutes after the mock server was started. */
export const UPCOMING_ROOM = 4003
/** Landscape live stream that starts in five days. The room shows a trailer. */
export const TRAILER_ROOM = 4004
/** Portrait live stream that starts 24 hours after the mock server was started. */
export const UPCOMING_PORTRAIT_ROOM = 4005
/** Landscape live stream that has ended, with four replays. */
export const REPLAY_ROOM = 4006
/** Portrait live stream that has ended, with two replays. */
export const PORTRAIT_REPLAY_ROOM = 4007
/** Landscape live stream that has ended, without a replay. */
export const ENDED_ROOM = 4008
/** Landscape live stream, on air. Viewers need the password `huijia88`. */
export const LOCKED_ROOM = 4009
/** Live stream on another website, which opens instead of a room. */
export const EXTERNAL_ROOM = 4010
export const UNPUBLISHED_ROOM = 4011
/** Landscape live stream, on air, with the red theme, several scenes and 120 comments. */
export const RED_THEME_ROOM = 4013
/** Landscape live stream, on air, with the white theme and three comments. */
export const WHITE_THEME_ROOM = 4014
/** Landscape live stream, on air, but the producer has paused the video. */
export const PAUSED_ROOM = 4015
/** Landscape live stream, on air, with job offers. */
export const JOBS_ROOM = 4016
/** Landscape live stream, on air, whose video cannot load because the signal is missing. */
export const NO_VIDEO_ROOM = 4017

/**
 * Returns a link with which the host app opens a live room. `query` adds URL parameters, such as `&siteId=…`.
 */
export const linkToRoom = (liveId: number, query = '') =>
  `MediaConvergenceVelmor-LIVE#/?liveId=${liveId}${query}`
