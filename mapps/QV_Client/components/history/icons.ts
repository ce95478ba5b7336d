/**
 * SVG path of a bin: lid, handle, tapering body, two upright strokes.
 */
export const bin = 'M4.5 7h15M9.5 7V4.5h5V7M6.5 7l1 12.5h9l1-12.5M10.5 11v5M13.5 11v5'
