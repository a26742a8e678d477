/** Name of the phone app in payment requests. */
export const initClient = () => 'app'

const run = (action: () => void) => action()
const ignore = (_action: () => void) => {}

// Wrappers for code of certain builds. This one is the phone app, so only `APP` and `notH5` run their code.
export {
  run as APP,
  run as notH5,
  ignore as H5,
  ignore as applets,
  ignore as mp,
  ignore as baiduApple,
  ignore as touTiao,
}
