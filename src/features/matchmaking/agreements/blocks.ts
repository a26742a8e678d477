export type Block = { type: 'p'; content?: string } | { type: 'table'; headers: [string, string]; rows: string[][] }

export const paragraphs = (...contents: string[]): Block[] => contents.map((content) => ({ type: 'p', content }))

/** Converts **bold** and __underlined__ text to HTML. Escapes all other markup first. */
export const paragraphHtml = (content = '') =>
  content
    .replace(/&/g, '&amp;')
    .replace(/</g, '&lt;')
    .replace(/>/g, '&gt;')
    .replace(/\*\*__([^]+?)__\*\*/g, '<b><u>$1</u></b>')
    .replace(/\*\*([^]+?)\*\*/g, '<b>$1</b>')
    .replace(/__([^]+?)__/g, '<u>$1</u>')
