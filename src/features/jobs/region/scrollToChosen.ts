/** Scrolls a list to its chosen row. Unlike `scrollIntoView`, it never scrolls the page. */
export function scrollToChosen(list: HTMLElement | null) {
  const row = list?.querySelector<HTMLElement>('[aria-pressed=true]')
  if (list && row) list.scrollTop = row.offsetTop - list.offsetTop - list.clientHeight / 2
}
