/** Why files did not come that the app has looked for again by itself: nobody has just asked for them. */
export const repeated = new WeakSet<object>()
