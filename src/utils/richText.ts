import DOMPurify from 'dompurify'

const PICTURE_DATA = /^data:image\/(?!svg)/i
const ADDRESS = /^(?:https?:|\/\/|\/|tel:|mailto:)/i

/** Leaves of markup from outside what only formats: no scripts, handlers, forms, frames or script links. */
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
  // Markup of a shop must not lay itself over the page's own buttons.
  const style = node.getAttribute('style')
  if (style && /position|z-index|expression|url\s*\(/i.test(style)) {
    const kept = style
      .split(';')
      .filter((rule) => !/position|z-index|expression|url\s*\(/i.test(rule))
      .join(';')
    node.setAttribute('style', kept)
  }
})
