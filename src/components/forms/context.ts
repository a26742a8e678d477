import { computed, inject, onScopeDispose, type InjectionKey, type Ref } from 'vue'
import type { Check } from '@/utils/checks'

export interface CheckedRow {
  element: Readonly<Ref<HTMLElement | null>>
  /** What is wrong with the row now, shown or not. */
  finding: Readonly<Ref<string | undefined>>
  touched: Ref<boolean>
}

export const FORM: InjectionKey<{ rows: Set<CheckedRow>; settings: { toast?: boolean; readonly?: boolean } }> = Symbol()
export const ROW: InjectionKey<{ fields: Set<() => unknown>; settings: { label?: string } }> = Symbol()

/** Makes a control a field: the row around it checks its value and lends it its label; a read-only form locks it. */
export function useField(value: () => unknown) {
  const row = inject(ROW, null)
  const form = inject(FORM, null)
  row?.fields.add(value)
  onScopeDispose(() => row?.fields.delete(value))
  return { label: computed(() => row?.settings.label), locked: computed(() => !!form?.settings.readonly) }
}

/** What the ready-made rows hand to their `FormRow`. */
export interface RowProps {
  label?: string
  /** The mark; as a text also the message for an empty value. */
  required?: boolean | string
  checks?: Check[]
  /** A message of the page's own, shown as long as it is given. */
  message?: string
  note?: string
  /** The label stands above: for long labels, long texts, chips and pictures. */
  stacked?: boolean
}
