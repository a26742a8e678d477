/*
 * Plays the phone around the app. Every file beside this one is a stand-in for one of its apps or services and calls
 * `offer`. They run in the page's head, before the app, and are served with the demonstration only.
 */
import.meta.glob(['./*.ts', '!./*.test.ts'], { eager: true })
