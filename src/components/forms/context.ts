import { computed, inject, onScopeDispose, type InjectionKey, type Ref } from 'vue'
import type { Check } from '@/utils/checks'

export interface CheckedRow {
  element: Readonly<Ref<HTMLElement | null>>
  /** The row's error message, even while it is not shown. */
  finding: Readonly<Ref<string | undefined>>
  touched: Ref<boolean>
}

export const FORM: InjectionKey<{ rows: Set<CheckedRow>; settings: { toast?: boolean; readonly?: boolean } }> = Symbol()
export const ROW: InjectionKey<{ fields: Set<() => unknown>; settings: { label?: string } }> = Symbol()

/** Registers a control with its row, which checks its value and gives it a label. `locked`: the form is read-only. */
export function useField(value: () => unknown) {
  const row = inject(ROW, null)
  const form = inject(FORM, null)
  row?.fields.add(value)
  onScopeDispose(() => row?.fields.delete(value))
  return { label: computed(() => row?.settings.label), locked: computed(() => !!form?.settings.readonly) }
}

/** Props that the ready-made rows pass on to their `FormRow`. */
export interface RowProps {
  label?: string
  /** Marks the row as required. A text is also the error message for an empty value. */
  required?: boolean | string
  checks?: Check[]
  /** The page's own error message, shown as long as it is set. */
  message?: string
  note?: string
  /** Puts the label above the field, for long labels, long texts, chips and pictures. */
  stacked?: boolean
}
