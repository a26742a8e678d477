import DOMPurify from 'dompurify'

const PICTURE_DATA = /^data:image\/(?!svg)/i
const ADDRESS = /^(?:https?:|\/\/|\/|tel:|mailto:)/i
/** Styles that could cover the page's buttons or undo the `max-width` of `RichText`: shops design for 750 pixels. */
const UNFIT = /position|z-index|expression|url\s*\(|m(?:in|ax)-width\s*:\s*(?:[3-9]\d\d|\d{4})/i

/** Makes foreign HTML safe: removes scripts, event handlers, forms, frames and script links. */
export function sanitizeHtml(html: string | null | undefined): string {
  return DOMPurify.sanitize(html ?? '', {
    USE_PROFILES: { html: true },
    ADD_ATTR: ['target'],
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'iframe'],
    FORBID_ATTR: ['id', 'name'],
  })
}

DOMPurify.addHook('afterSanitizeAttributes', (node) => {
  const source = node.getAttribute('src')
  if (source && !ADDRESS.test(source) && !PICTURE_DATA.test(source)) node.removeAttribute('src')
  const link = node.getAttribute('href')
  if (link && !ADDRESS.test(link)) node.removeAttribute('href')
  if (node.tagName === 'IMG') {
    node.setAttribute('loading', 'lazy')
    if (!node.hasAttribute('alt')) node.setAttribute('alt', '')
  }
  const style = node.getAttribute('style')
  if (style && UNFIT.test(style)) {
    const kept = style.split(';').filter((rule) => !UNFIT.test(rule))
    node.setAttribute('style', kept.join(';'))
  }
})
