/*
 * Loads lazy pictures when they are less than one screen away. Chrome before 120 and iPhones before iOS 26 do this only
 * if the window scrolls, but here each page scrolls in its own element. Newer browsers do not load this file.
 */

const SCROLLERS = '.scroll-area, .full-page > .grow, .page-scroll'
const LAZY = 'img[loading=lazy]'

/** The observer of each scrolling element, also stored for each picture in it. */
const observers = new WeakMap<Element, IntersectionObserver>()

function load(seen: IntersectionObserverEntry[], observer: IntersectionObserver) {
  for (const { isIntersecting, target } of seen) {
    if (!isIntersecting) continue
    observer.unobserve(target)
    ;(target as HTMLImageElement).loading = 'eager'
  }
}

function watch(picture: Element) {
  const root = picture.closest(SCROLLERS)
  if (!root) return
  const observer = observers.get(root) ?? new IntersectionObserver(load, { root, rootMargin: '100% 0px' })
  observers.set(root, observer).set(picture, observer)
  observer.observe(picture)
}

function picturesIn(nodes: NodeList) {
  const elements = [...nodes].filter((node): node is Element => node instanceof Element)
  return elements.flatMap((one) => (one.matches(LAZY) ? [one] : [...one.querySelectorAll(LAZY)]))
}

/** Watches all lazy pictures, including those that are added later. */
export function watchPictures() {
  new MutationObserver((changes) => {
    for (const { removedNodes, addedNodes } of changes) {
      // Otherwise the observer could keep the pictures of closed pages in memory.
      for (const picture of picturesIn(removedNodes)) observers.get(picture)?.unobserve(picture)
      picturesIn(addedNodes).forEach(watch)
    }
  }).observe(document.body, { childList: true, subtree: true })
  document.querySelectorAll(LAZY).forEach(watch)
}
