/** Errors of automatic retries to load a file. They do not repeat the question whether to restart the app. */
export const repeated = new WeakSet<object>()
