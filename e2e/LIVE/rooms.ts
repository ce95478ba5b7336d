// Ids of the mock server's live rooms, named after what is special about them.

/** Landscape, on air, with every feature. */
export const DEFAULT_ROOM = 4043
/** Portrait, on air. */
export const PORTRAIT_ROOM = 4001
/** Portrait, on air, with a recorded video instead of a live stream. */
export const RECORDED_VIDEO_ROOM = 4002
/** Landscape, starts three minutes after the mock server. */
export const UPCOMING_ROOM = 4003
/** Landscape, starts in five days, with a trailer. */
export const TRAILER_ROOM = 4004
/** Portrait, starts 24 hours after the mock server. */
export const UPCOMING_PORTRAIT_ROOM = 4005
/** Landscape, ended, with four replays. */
export const REPLAY_ROOM = 4006
/** Portrait, ended, with two replays. */
export const PORTRAIT_REPLAY_ROOM = 4007
/** Landscape, ended, without a replay. */
export const ENDED_ROOM = 4008
/** Landscape, on air, with the password `huijia88`. */
export const LOCKED_ROOM = 4009
/** A link to a live stream on another website. */
export const EXTERNAL_ROOM = 4010
export const UNPUBLISHED_ROOM = 4011
/** Landscape, on air, with the red theme, several scenes and 120 comments. */
export const RED_THEME_ROOM = 4013
/** Landscape, on air, with the white theme and three comments. */
export const WHITE_THEME_ROOM = 4014
/** Landscape, on air, but the producer has paused the video. */
export const PAUSED_ROOM = 4015
/** Landscape, on air, with job offers. */
export const JOBS_ROOM = 4016
/** Landscape, on air, but there is no video. */
export const NO_VIDEO_ROOM = 4017

/** Link that makes the host app open a live room. `query` is added to it, such as `&siteId=…`. */
export const linkToRoom = (liveId: number, query = '') =>
  `MediaConvergenceVelmor-LIVE#/?liveId=${liveId}${query}`
