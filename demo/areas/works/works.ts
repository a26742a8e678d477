import type { World } from '../../world'
import type { Work } from './records'

export const APPROVED = 2

/** A work as lists show it. */
export function workCard({ members }: World, work: Work) {
  const { videoId, videoType, authorId, videoName, images, width, height, clickNum, likeNum, commentNum, state } = work
  const author = members.find(({ memberId }) => memberId === authorId)
  return {
    ...{ videoId, videoType, authorId, videoName, width, height, clickNum, likeNum, commentNum, state },
    videoImage: images[0],
    memberNickname: author?.memberNickName,
    memberName: author?.memberName,
    memberAvatar: author?.memberAvatar,
  }
}
