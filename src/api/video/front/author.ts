import { get } from '@/api/call'

/** The member as an author; `roleType` 2 may go live. */
export const videoAuthorPersonPage = get('v3/video/front/video/author/personPage')<void, { roleType?: number }>
