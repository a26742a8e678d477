/** Payment requests name the app so. */
export const initClient = () => 'app'

const run = (action: () => void) => action()
const ignore = (_action: () => void) => {}

// Marks for code that only some builds run; this one is the phone app.
export {
  run as APP,
  run as notH5,
  ignore as H5,
  ignore as applets,
  ignore as mp,
  ignore as baiduApple,
  ignore as touTiao,
}
