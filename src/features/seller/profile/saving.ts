import { computed, reactive, ref, shallowRef, type Ref } from 'vue'
import { pageOrNull, usePage, type Page } from '@/platform/page'
import { toast } from '@/platform/ui'
import {
  accepted,
  isOutcomeUnknown,
  Refusal,
  reportFailure,
  reportSaveFailure,
  sayNothing,
  type Answer,
  type Report,
} from '@/utils/request'
import { useSubmit } from '@/utils/submit'

export const TOAST_MS = 2000

const tell = (text?: string) => toast(text, { duration: TOAST_MS })
const textOf = (answer?: Answer) => (answer?.data as { msg?: string } | null | undefined)?.msg || answer?.msg

/** Whether the backend clearly refused the request. */
const isAnswered = (failure: unknown): failure is Refusal => failure instanceof Refusal && !isOutcomeUnknown(failure)

function report(failure: unknown, reportLost: Report = reportFailure) {
  const text = failure instanceof Refusal && textOf(failure.answer)
  if (text) tell(text)
  else reportLost(failure)
}

export const reportUnsaved: Report = (failure) => report(failure, reportSaveFailure)

const told = async (coming: Promise<Answer>) => tell(textOf(await accepted(coming)))

interface Saving {
  /** Returns the form's error message, if any. */
  message?: () => string | undefined
  send: () => Promise<Answer>
  /** The page that replaces the form. Without it, the page goes back. */
  to?: Parameters<Page['leave']>[0]
  afterMs: number
  report?: Report
}

/** Submits a form, shows the response and leaves the page after a success. Taps are ignored meanwhile. */
export function useSave({ message, send, to, afterMs, report = reportUnsaved }: Saving) {
  const page = usePage()
  return useSubmit(
    async () => {
      const wrong = message?.()
      if (wrong) return tell(wrong)
      await told(send())
      return page.leave(to, afterMs)
    },
    { report },
  )
}

/** Deletes a row after a `ComComfirm` dialog, which closes once the response was shown, or at once if none came. */
export function useRemoval<Row>(remove: (row: Row) => Promise<Answer>, reload: () => unknown) {
  const page = usePage()
  const show = ref(false)
  const untilToastEnds = () => new Promise<void>((resolve) => page.timeout(resolve, TOAST_MS))
  const chosen = shallowRef<Row>()

  const confirm = useSubmit(
    async () => {
      if (!show.value) return
      const row = chosen.value!
      try {
        await told(remove(row))
        await untilToastEnds()
        reload()
      } catch (failure) {
        report(failure)
        if (isAnswered(failure)) await untilToastEnds()
        throw failure
      } finally {
        if (chosen.value === row) show.value = false
      }
    },
    { report: sayNothing, each: () => chosen.value },
  )

  function ask(row: Row) {
    chosen.value = row
    show.value = true
  }

  return reactive({ show, chosen, busy: computed(() => confirm.isBusy()), ask, confirm })
}

/** Moves a switch at once and saves it. It moves back only if no response arrives, not after a refusal. */
export function useSavedSwitch(
  position: Ref<number | undefined>,
  save: (position: number) => Promise<Answer>,
  onSaved?: () => void,
) {
  const page = pageOrNull()
  let [sent, underWay] = [0, 0]
  let answered = { turn: 0, position: position.value }

  return async (wanted: number) => {
    if (!underWay++) answered = { turn: sent, position: position.value }
    const turn = ++sent
    const keep = () => turn > answered.turn && (answered = { turn, position: wanted })
    position.value = wanted
    try {
      await told(save(wanted))
      keep()
      onSaved?.()
    } catch (failure) {
      if (isAnswered(failure)) keep()
      else page?.invalidate()
      report(failure)
    }
    if (!--underWay) position.value = answered.position
  }
}
