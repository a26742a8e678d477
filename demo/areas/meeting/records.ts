export interface Attendee {
  id: number
  attendeeName: string
  seat: string
  /** Empty until the guest has signed in. */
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
