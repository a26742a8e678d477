/*
 * Serves the meeting sign-in pages from the meetings in `world`. Detail and search find a meeting
 * by `id`; the attendee calls look for `meetingMemberId` across all meetings, so they need no
 * meeting id. Signing changes the stored attendee, and a later attendee detail shows it.
 */
import type * as calls from '@/api/msg/front/metting'
import type { Attendee } from '../../../areas/meeting/records'
import { refuse, sameId, timeText, type Answers, type Ask } from '../../../core'

const meetingOf = ({ world, data }: Ask) =>
  world.meetings.find(({ id }) => sameId(id, data.id)) ?? refuse(255, '会议不存在')

const attendeeOf = ({ world, data }: Ask) =>
  world.meetings.flatMap(({ attendees }) => attendees).find(({ id }) => sameId(id, data.meetingMemberId)) ??
  refuse(255, '参会人员不存在')

/**
 * Derives `signState` from `signTime` for the reply and does not store it: 2 with a time, 1
 * without.
 */
const withState = (attendee: Attendee) => ({ ...attendee, signState: attendee.signTime ? 2 : 1 })

export default {
  'POST v3/msg/front/metting/detail': (call) => {
    const { meetingTitle, headImg, tailImg } = meetingOf(call)
    return { meetingTitle, headImg, tailImg }
  },
  'POST v3/msg/front/metting/search': (call) =>
    meetingOf(call)
      .attendees.filter(({ attendeeName }) => attendeeName.includes(call.data.attendeeName))
      .map(({ id, attendeeName }) => ({ id, attendeeName })),
  'POST v3/msg/front/metting/attendeeDetail': (call) => withState(attendeeOf(call)),
  'POST v3/msg/front/metting/sign': (call) => {
    const attendee = attendeeOf(call)
    // `||=` keeps the first sign-in time, so signing twice returns the same time.
    attendee.signTime ||= timeText()
    return withState(attendee)
  },
} satisfies Answers<typeof calls>
