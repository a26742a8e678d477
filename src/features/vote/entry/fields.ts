import type { EntryDetail } from '@/api/school/front/voteApplication'
import { LINK } from '../application/fields'
import { isOwnLink } from '../links'

/** Returns the fields that an entry shows, and separately the links to this app, which become buttons. */
export function fieldsOf({ fieldList }: EntryDetail) {
  const answered = (fieldList ?? []).flatMap(({ applicationContent: content, ...field }) =>
    content ? [{ ...field, content }] : [],
  )
  const buttons = answered.filter(({ fieldType, content }) => fieldType === LINK && isOwnLink(content))
  return { shown: answered.filter((field) => !buttons.includes(field)), buttons }
}
