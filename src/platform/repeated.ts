/** Errors of files that failed in an automatic retry. They must not ask the user again to restart the app. */
export const repeated = new WeakSet<object>()
