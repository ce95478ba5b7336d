/** The same library without what our streams never need. */
declare module 'hls.js/light' {
  export { default } from 'hls.js'
}
