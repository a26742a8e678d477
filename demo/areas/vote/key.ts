/** The phone's stand-in hands it to the app, and the backend checks the watch reports with it. */
export const VOTE_SIGN_KEY = 'demo-vote-watch-report-key-0001'
