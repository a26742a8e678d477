import type { EntryDetail } from '@/api/school/front/voteApplication'
import { LINK } from '../application/fields'
import { isOwnLink } from '../links'

/** The answers that an entry shows, and those that are links to pages of this app and become buttons. */
export function fieldsOf({ fieldList }: EntryDetail) {
  const answered = (fieldList ?? []).flatMap(({ applicationContent: content, ...field }) =>
    content ? [{ ...field, content }] : [],
  )
  const buttons = answered.filter(({ fieldType, content }) => fieldType === LINK && isOwnLink(content))
  return { shown: answered.filter((field) => !buttons.includes(field)), buttons }
}
