/** Key for watch reports: the demonstration phone hands it to the app, and the backend checks signatures with it. */
export const VOTE_SIGN_KEY = 'demo-vote-watch-report-key-0001'
