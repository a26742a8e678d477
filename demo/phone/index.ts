/*
 * Simulates the phone around the app. Each file in this folder simulates an app or service of the phone, mostly by
 * `offer()`. They run in the page's head, before the app. Builds do not contain them.
 */
import.meta.glob(['./*.ts', '!./*.test.ts'], { eager: true })
