export interface Attendee {
  id: number
  attendeeName: string
  seat: string
  /** Empty until the attendee has signed in at the meeting. */
  signTime: string
}

export interface Meeting {
  id: number
  meetingTitle: string
  headImg: string
  tailImg: string
  attendees: Attendee[]
}

declare module '../../world' {
  interface World {
    meetings: Meeting[]
  }
}
