/** Errors of automatic retries to load a file. If the user has refused to restart the app, these don't ask again. */
export const repeated = new WeakSet<object>()
