/*
 * Serves the entries of a vote campaign: ranked lists, the public page of one entry, its vote
 * standing, and a member's own applications. Visitors reach an entry through shownEntry, while its
 * owner goes through ownApplication. contentOf and awardsOf build the parts that the public and
 * the owner's answers share. The sign request both files a new application and changes an earlier
 * one, depending on whether an applicationId is sent.
 */
import type * as calls from '@/api/school/front/voteApplication'
import type { Application } from '../../../areas/vote/records'
import {
  applicationsOf,
  campaignOf,
  firstPicture,
  isLive,
  mustBeOpen,
  ownApplication,
  ranking,
  readApplication,
  REFUSED,
  shownEntry,
  totalRanking,
  votesLeft,
  votesOf,
} from '../../../areas/vote/votes'
import { appLink } from '../../../codes'
import { ids, paged, refuse, say, timeText, type Answers, type Call } from '../../../core'

const LINK_FIELD = 6

function entries(call: Call) {
  const { keyword = '', rewardId } = call.data
  // The place sn is given before the keyword filter runs, so an entry ranked 7th still shows 7
  // when it is the only match.
  const rows = ranking(call.world, ids(rewardId)).map(({ entry, voteNum }, at) => {
    const { applicationId, activityId, subjectName, coverImg, applicationNo } = entry
    const signImg = firstPicture(call.world, entry)
    return { applicationId, activityId, sn: at + 1, subjectName, coverImg, signImg, applicationNo, voteNum }
  })
  return paged(
    call,
    rows.filter((row) => row.subjectName.includes(keyword) || row.applicationNo.includes(keyword)),
  )
}

/** Returns the answers and works of an application, with full links. */
function contentOf(call: Pick<Call, 'world' | 'headers'>, entry: Application) {
  // Only links starting with a slash are completed by appLink; other links stay as they are, and a
  // missing one becomes an empty string.
  const whole = (link?: string | null) => (link?.startsWith('/') ? appLink(call, link) : (link ?? ''))
  return {
    fieldList: campaignOf(call.world, entry.activityId).fieldList.map(({ id, ...field }) => ({
      ...field,
      fieldId: id,
      applicationContent: field.fieldType === LINK_FIELD ? whole(entry.answers[id]) : entry.answers[id],
    })),
    signVideo: entry.signVideo,
    coverImg: entry.coverImg,
    signImgList: entry.signImgList.map(({ img, url }) => ({ img, url: whole(url) })),
  }
}

/**
 * Joins each nomination with the campaign award it points to. The award's own id is dropped
 * because the nomination carries it as rewardId, and on a shared field name the nomination's value
 * wins.
 */
function awardsOf({ world }: Pick<Call, 'world'>, entry: Application) {
  const { rewardList } = campaignOf(world, entry.activityId)
  return entry.nominations.map((nomination) => {
    const { id: _, ...award } = rewardList.find(({ id }) => id === nomination.rewardId)!
    return { ...award, ...nomination }
  })
}

export default {
  'POST v3/school/front/voteApplication/getAllList': entries,
  'POST v3/school/front/voteApplication/getList': entries,
  'POST v3/school/front/voteApplication/addVisitLog': () => null,

  'GET v3/school/front/voteApplication/getApplicationDetail': (call) => {
    const entry = shownEntry(call, call.data.applicationId)
    const content = contentOf(call, entry)
    // The public page shows only fields with showType 1; the owner's view in getUserApplication
    // keeps them all.
    return {
      ...content,
      fieldList: content.fieldList.filter(({ showType }) => showType === 1),
      subjectName: entry.subjectName,
      applicationNo: entry.applicationNo,
      state: isLive(entry) ? 1 : 0,
      isShowReward: 1,
      isAllReward: campaignOf(call.world, entry.activityId).isAllReward,
    }
  },

  'GET v3/school/front/voteApplication/getVoteInfo': (call) => {
    const { world } = call
    const entry = shownEntry(call, call.data.applicationId)
    const campaign = campaignOf(world, entry.activityId)
    const ranked = totalRanking(world, campaign)
    // Compares object identity, so totalRanking has to return the stored entries themselves.
    const at = ranked.findIndex((one) => one.entry === entry)
    // voteDifference is the gap to the entry one place higher: with 12 and 9 votes, the second
    // gets 3. The first has nobody above it and gets 0.
    return {
      rankNum: at + 1,
      voteNum: votesOf(entry),
      voteDifference: at > 0 ? ranked[at - 1].voteNum - ranked[at].voteNum : 0,
      rewardList: awardsOf(call, entry).map((award) => ({
        ...award,
        myLeftVoteNum: votesLeft(world, campaign, award.rewardId, call.guest()?.memberId),
      })),
    }
  },

  'POST v3/school/front/voteApplication/sign': (call) => {
    const { world, data } = call
    const { memberId } = call.member()
    const before = data.applicationId ? ownApplication(call, data.applicationId) : undefined
    // When an application is being changed, its campaign comes from the stored record, and the
    // submitted activityId is ignored.
    const campaign = campaignOf(world, before?.activityId ?? data.activityId)
    mustBeOpen(campaign, '报名')
    // The limit applies to new applications only, so a member who has used them all can still
    // change an earlier one.
    if (!before && applicationsOf(world, campaign, memberId).length >= campaign.signLimit)
      refuse(REFUSED, '报名次数已达上限')
    const content = readApplication(world, campaign, data, before)
    // Copies the new content into the stored application, which keeps its place in
    // world.voteApplications.
    if (before) return say('修改成功，请等待审核', { applicationId: Object.assign(before, content).applicationId })

    const applicationId = world.newId()
    // Numbers count up within each campaign and are padded to three digits: after 11 applications
    // the next is 012. Past 999 they simply grow longer.
    const filed = world.voteApplications.filter(({ activityId }) => activityId === campaign.id).length
    const applicationNo = String(filed + 1).padStart(3, '0')
    const createTime = timeText()
    world.voteApplications.push({
      ...content,
      applicationId,
      activityId: campaign.id,
      memberId,
      applicationNo,
      createTime,
    })
    return say('报名成功，请等待审核', { applicationId })
  },

  'GET v3/school/front/voteApplication/applicationList': (call) => {
    const own = applicationsOf(call.world, campaignOf(call.world, call.data.activityId), call.member().memberId)
    const rows = own.map(({ applicationId: id, applyState, downReason, subjectName, createTime }) => ({
      id,
      applyState,
      downReason,
      subjectName,
      createTime,
    }))
    // map has made a new array, so reversing it in place leaves the list from applicationsOf
    // alone.
    return paged(call, rows.reverse())
  },

  'GET v3/school/front/voteApplication/getUserApplication': (call) => {
    const application = ownApplication(call, call.data.applicationId)
    const { applyState, auditRemark, downReason, activityId } = application
    return {
      ...contentOf(call, application),
      applyState,
      auditRemark,
      downReason,
      rewardList: awardsOf(call, application).map((award) => ({ ...award, rewardContent: award.candidateName })),
      activityVO: { rewardList: campaignOf(call.world, activityId).rewardList },
    }
  },
} satisfies Answers<typeof calls>
