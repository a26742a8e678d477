// The smaller build, without subtitles and rights management, brings no types of its own.
declare module 'hls.js/light' {
  export { default } from 'hls.js'
}
