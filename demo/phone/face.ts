/*
 * Offers a simulated face check unless the `no-face` knob is set.
 */
import { ask, elsewhere } from './parts/screen'
import { knob, offer } from './parts/shell'

async function checkFace() {
  const choice = await elsewhere(() => ask('人脸核验', '请正对屏幕，缓慢眨眼', '通过'))
  if (choice === '通过') return `FACE_${Date.now()}`
  // `Object.assign` ignores false, so only closing the sheet gets the name `Cancelled`.
  throw Object.assign(new Error(choice), choice === '关闭' && { name: 'Cancelled' })
}

if (!knob('no-face')) offer('face', { checkFace })
