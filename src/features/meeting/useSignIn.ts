/*
 * Keeps the state of one sign-in form and the steps that change it. Typing stores the text and
 * starts a search, and choosing a row fixes the attendee. `lookUp` then settles on one attendee
 * and opens the popup with the loaded details. `sign` works on the member in that popup, so it
 * needs a successful `lookUp` first.
 */
import { computed, ref, shallowRef } from 'vue'
import {
  mettingAttendeeDetail,
  mettingSearch,
  mettingSign,
  type Attendee,
  type MeetingMember,
} from '@/api/msg/front/metting'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'

/** Sign-in at a meeting (签到): guests search for their name, see their seat and sign in. */
export function useSignIn(id: Id) {
  const page = usePage()
  const attendeeName = ref('')
  const chosen = shallowRef<Attendee>()
  const isShowSearchResult = ref(false)
  const isInvalid = ref(false)
  const meetingMember = shallowRef<MeetingMember>()
  const popupOpen = ref(false)

  // An empty name gives an empty list without a request.
  const found = useLoad(
    async () => (attendeeName.value ? rowsOf(mettingSearch({ id, attendeeName: attendeeName.value })) : []),
    { immediate: false, renews: false },
  )

  function show(member: MeetingMember) {
    meetingMember.value = member
    popupOpen.value = true
  }

  return {
    attendeeName,
    chosen,
    isInvalid,
    meetingMember,
    popupOpen,
    rows: computed(() => (isShowSearchResult.value && attendeeName.value && found.data) || []),
    hideRows: () => (isShowSearchResult.value = false),

    // Drops the earlier choice, or `lookUp` would open the previous attendee under a new name. The
    // search is not awaited, which is why `lookUp` may find it still running.
    type(text: string) {
      attendeeName.value = text
      chosen.value = undefined
      isInvalid.value = false
      isShowSearchResult.value = true
      void found.reload()
    },

    // Starts no new search, so `found.data` still holds the rows for the text that was typed.
    choose(row: Attendee) {
      attendeeName.value = row.attendeeName
      chosen.value = row
      isInvalid.value = false
    },

    lookUp: useSubmit(async () => {
      // On a weak network, the search for the typed name may still be running, or it got no response.
      if (!chosen.value && (found.loading || found.failed) && !(await found.getFresh())) return
      // Without a choice, the typed text counts only if the search gave exactly one row with the
      // same name. Two guests with one name leave `chosen` empty, so the form becomes invalid
      // until a row is chosen.
      const [only, other] = found.data ?? []
      if (!other && only?.attendeeName === attendeeName.value) chosen.value = only
      isInvalid.value = !chosen.value
      if (chosen.value) show(await page.wait(dataOf(mettingAttendeeDetail({ meetingMemberId: chosen.value.id }))))
    }),

    sign: useSubmit(async () => {
      const member = meetingMember.value!
      popupOpen.value = false
      const { signState, signTime } = await page.wait(dataOf(mettingSign({ meetingMemberId: member.id })))
      // The new object matters: a `shallowRef` reacts to replacement, not to changed fields.
      show({ ...member, signState, signTime })
    }),
  }
}
