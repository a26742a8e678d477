/*
 * Looks up vote records, checks who may see them, ranks entries and validates applications.
 * Lookups by id refuse when nothing is found, so callers can use the result directly. Rankings and
 * figures take votes from the nominations, while the votes a member has left and the number of
 * voters come from `voteBallots`. A cast vote must therefore be recorded in both places.
 */
import type { ApplicationSignBody } from '@/api/school/front/voteApplication'
import { refuse, sameId, timeText, type Call } from '../../core'
import type { World } from '../../world'
import type { Application, Campaign } from './records'

/** The `state` with which votes and applications are refused. */
export const REFUSED = 256
/**
 * The `fieldType` of the photo field in the seeded forms.
 */
const PICTURE_FIELD = 8

export const campaignOf = (world: World, id: unknown) =>
  world.voteCampaigns.find((one) => sameId(one.id, id)) ?? refuse(255, '活动不存在')

export const applicationOf = (world: World, id: unknown) =>
  world.voteApplications.find((one) => sameId(one.applicationId, id)) ?? refuse(255, '参选作品不存在')

/**
 * Only the first id decides, so the ids passed in should all belong to one campaign.
 */
export const campaignByAwards = (world: World, rewardIds: unknown[]) =>
  world.voteCampaigns.find(({ rewardList }) => rewardList.some(({ id }) => sameId(id, rewardIds[0]))) ??
  refuse(255, '活动不存在')

/**
 * Without a member id nothing matches, so a guest gets an empty list and not everyone's
 * applications.
 */
export const applicationsOf = (world: World, { id }: Campaign, memberId?: number) =>
  world.voteApplications.filter((one) => one.activityId === id && one.memberId === memberId)

export function ownApplication(call: Pick<Call, 'world' | 'member'>, id: unknown) {
  const { memberId } = call.member()
  const application = applicationOf(call.world, id)
  // Another member's application is refused even if it is public.
  return application.memberId === memberId ? application : refuse(255, '报名记录不存在')
}

export const isLive = ({ applyState, downReason }: Application) => applyState === 2 && !downReason

/** Returns an entry. Refuses one that is not public, except for its owner. */
export function shownEntry(call: Pick<Call, 'world' | 'guest'>, id: unknown) {
  const entry = applicationOf(call.world, id)
  // A guest has no member id, which equals no owner's id, so a guest sees live entries only.
  return isLive(entry) || entry.memberId === call.guest()?.memberId ? entry : refuse(255, '作品未通过审核或已下架')
}

export const votesOf = ({ nominations }: Application) => nominations.reduce((sum, one) => sum + one.voteNum, 0)

/** Returns the first picture of an entry's works (作品), or else the photo from its form. */
export function firstPicture(world: World, entry: Application) {
  const field = campaignOf(world, entry.activityId).fieldList.find(({ fieldType }) => fieldType === PICTURE_FIELD)
  // An entry without pictures uses its photo answer, which for a dish of campaign 31 is field 318.
  // If that is missing too, the result is an empty string.
  return entry.signImgList[0]?.img ?? entry.answers[field?.id ?? ''] ?? ''
}

/** Returns the public entries for these awards with their votes there, most votes first. */
export function ranking(world: World, rewardIds: unknown[]) {
  // Nominations are narrowed to the requested awards before the votes are added up. An entry
  // without such a nomination drops out, but one with zero votes stays. Filtering and mapping make
  // new arrays, so sorting does not reorder the world's list.
  return world.voteApplications
    .filter(isLive)
    .map((entry) => ({
      entry,
      nominations: entry.nominations.filter(({ rewardId }) => rewardIds.some((id) => sameId(id, rewardId))),
    }))
    .filter(({ nominations }) => nominations.length)
    .map(({ entry, nominations }) => ({ entry, voteNum: votesOf({ ...entry, nominations }) }))
    .sort((a, b) => b.voteNum - a.voteNum)
}

export const totalRanking = (world: World, { rewardList }: Campaign) =>
  ranking(
    world,
    rewardList.map(({ id }) => id),
  )

export function figuresOf(world: World, campaign: Campaign) {
  const ranked = totalRanking(world, campaign)
  // There is one ballot per vote, so the member ids are made unique below: a member with three
  // ballots adds one voter to `earlierVoters`.
  const voters = world.voteBallots.filter((one) => one.activityId === campaign.id).map((one) => one.memberId)
  return {
    subjectNum: ranked.length,
    voteNum: ranked.reduce((sum, one) => sum + one.voteNum, 0),
    voterNum: campaign.earlierVoters + new Set(voters).size,
  }
}

/**
 * Matching by award is enough because award ids differ between campaigns. A guest matches no
 * ballot and gets the full number.
 */
export const votesLeft = (world: World, campaign: Campaign, rewardId: number, memberId?: number) =>
  campaign.votesPerAward -
  world.voteBallots.filter((one) => one.memberId === memberId && one.rewardId === rewardId).length

export function mustBeOpen(campaign: Campaign, what: '报名' | '投票') {
  const [start, end] =
    what === '报名' ? [campaign.signStartTime, campaign.signEndTime] : [campaign.voteStartTime, campaign.voteEndTime]
  // Checked first, so a deleted campaign is reported as missing whatever its times are.
  if (campaign.deleteState === 1) refuse(REFUSED, '活动不存在')
  // Times are compared as text, which relies on `timeText` writing the largest unit first in a
  // fixed width. The exact start and end still count as open.
  if (timeText() < start) refuse(REFUSED, `${what}尚未开始`)
  if (timeText() > end) refuse(REFUSED, `${what}已结束`)
}

/** Checks a submitted application. Returns the fields that it changes in the record. */
export function readApplication(world: World, campaign: Campaign, sent: ApplicationSignBody, before?: Application) {
  const answers: Application['answers'] = {}
  // Goes through the campaign's fields and not the sent ones, so each field gets an answer, if
  // only an empty one, and unknown field ids are ignored.
  for (const { id, fieldName, fieldProperty } of campaign.fieldList) {
    answers[id] = sent.fieldList?.find(({ fieldId }) => sameId(fieldId, id))?.applicationContent ?? ''
    if (fieldProperty === 2 && !answers[id]) refuse(REFUSED, `${fieldName}不能为空`)
  }
  const nominations = campaign.rewardList.flatMap(({ id, rewardName, rewardType }) => {
    const candidateName = sent.rewardList?.find(({ rewardId }) => sameId(rewardId, id))?.rewardContent
    const held = before?.nominations.find(({ rewardId }) => rewardId === id)
    // An optional award may be left empty, unless its earlier nomination already has votes, which
    // would be lost with it.
    if (!candidateName) return rewardType === 1 || held?.voteNum ? refuse(REFUSED, `${rewardName}不能为空`) : []
    // `held` overrides the new candidate id and the zero votes, so a resubmission keeps both. The
    // name comes last, so the newly sent one wins.
    return [{ rewardId: Number(id), candidateId: world.newId(), voteNum: 0, ...held, candidateName }]
  })
  const { subjectName = '', signVideo = '', coverImg = '', signImgList = [] } = sent
  if (campaign.videoRequirement && !(signVideo && coverImg)) refuse(REFUSED, '请上传视频和封面')
  if (campaign.imgRequirement && !signImgList.length) refuse(REFUSED, '请上传图片')
  // Any submission returns to waiting and loses its old remarks, even if the application had
  // passed before.
  const review = { applyState: 1, auditRemark: '', downReason: '' }
  return { subjectName, answers, nominations, signVideo, coverImg, signImgList, ...review }
}
