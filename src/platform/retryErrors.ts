/** Errors of automatic retries to load a file. They do not repeat the question whether to restart the app. */
export const retryErrors = new WeakSet<object>()
