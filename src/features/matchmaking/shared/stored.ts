/*
 * Keeps the matchmaking records in storage under fixed keys. Each entry of `stored` comes from
 * `kept`, which registers the key for removal at logout and pairs it with a check that runs at
 * every read. Writes are not checked at run time.
 */
import type { Adoption, AgreementVersions, LyUser, MatchItem, Registration } from '@/api/zozorazor/records'
import { memberStorage, storage } from '@/platform/storage'

const isRecord = (value: unknown): value is Record<string, unknown> =>
  !!value && typeof value === 'object' && !Array.isArray(value)
const isText = (value: unknown) => typeof value === 'string'
/**
 * The field must be truthy, so a time or an id of 0 makes the record count as missing.
 */
const has = (field: string) => (value: unknown) => isRecord(value) && !!value[field]
/**
 * An empty array passes, while one bad row rejects the whole list.
 */
const listOf = (isRow: (value: unknown) => boolean) => (value: unknown) => Array.isArray(value) && value.every(isRow)

/**
 * Stores a value until logout. Malformed values count as missing. Never pass "ly_*": logout would delete request ids.
 */
function kept<Value>(key: string, isSound: (value: unknown) => boolean) {
  // Runs as the module loads, so the key is registered even if its value was stored during an
  // earlier visit.
  memberStorage(key)
  return {
    get() {
      const value = storage.get(key)
      // The cast rests on the check, which covers just the outer shape: the rows in `fields` of a
      // draft, for example, are not examined.
      return isSound(value) ? (value as Value) : undefined
    },
    set: (value: Value) => storage.set(key, value),
    remove: () => storage.remove(key),
  }
}

export interface InheritDraft {
  idempotentKey: string
  fields: Adoption[]
  agreementVersions?: AgreementVersions
}

export const stored = {
  user: kept<Omit<LyUser, 'token'>>('ly_user', isRecord),
  mobile: kept<string>('ly_mobile', isText),
  registration: kept<Omit<Registration, 'smsCode'>>('ly_reg_form', has('mobile')),
  inheritDraft: kept<InheritDraft>(
    'ly_inherit_draft',
    (value) => isRecord(value) && !!value.idempotentKey && Array.isArray(value.fields),
  ),
  /** Page to show once the account is open, and the tab page to put below it. */
  afterActivate: kept<string>('ly_after_activate', isText),
  afterActivateBack: kept<string>('ly_after_activate_back', isText),
  guideClosed: kept<{ at: number; signature: string }>('ly_guide_closed_at', has('at')),
  matchItem: kept<MatchItem>('ly_match_item', has('itemId')),
  blacklist: kept<{ id: string | number; name: string; time: string }[]>('ly_blacklist', listOf(isRecord)),
  exportLogs: kept<{ time: string; desc: string }[]>('ly_export_logs', listOf(isRecord)),
}
