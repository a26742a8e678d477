/*
 * Finds a meeting's attendees by name, loads one of them with the seat, and checks that person in.
 * The meeting is addressed by `id`, a single attendee by `meetingMemberId`.
 */
import { post } from '@/api/call'
import type { Id } from '@/utils/types'

export interface Meeting {
  meetingTitle?: string
  headImg?: string
  tailImg?: string
}

export interface Attendee {
  id: Id
  attendeeName: string
}

interface Signing {
  /** 1 not checked in at the meeting, 2 checked in. */
  signState: Id
  signTime?: string
}

export interface MeetingMember extends Attendee, Signing {
  seat: string
}

export const mettingDetail = post('v3/msg/front/metting/detail')<{ id: Id }, Meeting>

/**
 * The answer can be null instead of an empty list.
 */
export const mettingSearch = post('v3/msg/front/metting/search')<{ id: Id; attendeeName: string }, Attendee[] | null>

export const mettingAttendeeDetail = post('v3/msg/front/metting/attendeeDetail')<{ meetingMemberId: Id }, MeetingMember>

/**
 * Answers only the signing fields, so name and seat have to be kept from the attendee's record.
 */
export const mettingSign = post('v3/msg/front/metting/sign')<{ meetingMemberId: Id }, Signing>
