/** Moves only the list: `scrollIntoView` could also scroll the page. */
export function scrollToChosen(list: HTMLElement | null) {
  const row = list?.querySelector<HTMLElement>('[aria-pressed=true]')
  if (list && row) list.scrollTop = row.offsetTop - list.offsetTop - list.clientHeight / 2
}
