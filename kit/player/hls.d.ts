/** A smaller build of hls.js, without subtitles, alternative audio tracks and DRM. */
declare module 'hls.js/light' {
  export { default } from 'hls.js'
}
