/** Errors from automatic retries to load a page's file. After the user has refused a restart, they don't ask again. */
export const repeated = new WeakSet<object>()
