/*
 * Sets up the vote area: seeded campaigns and applications, empty lists for ballots and watch
 * reports, hooks for testing and the openings of its pages. The audit and time hooks change
 * records of the world in place, so later lookups see the new state.
 */
import { defineArea, type Opening } from '../../area'
import { refuse } from '../../core'
import type { World } from '../../world'
import { PHASES, timesOf } from './phases'
import { GALA, makeApplications, makeCampaigns } from './seed'
import { applicationOf, campaignOf } from './votes'

/** Stored form after the first step of an application. */
function filledForm(world: World) {
  // Application 301 must belong to `GALA`, because its answers are looked up by the ids of that
  // campaign's fields.
  const campaign = campaignOf(world, GALA)
  const { answers } = applicationOf(world, 301)
  return {
    [`APPLICATION_STORAGE_${GALA}_`]: {
      ...campaign,
      fieldList: campaign.fieldList.map((field) => ({
        ...field,
        applicationContent: answers[field.id],
        progress: 100,
      })),
      rewardList: campaign.rewardList.map((award) => ({
        ...award,
        rewardContent: award.rewardType === 1 ? '陈秋月' : '',
      })),
      signImgList: [{ img: '/img/cover/megaphone-rose.svg', url: '', progress: 100 }],
      signVideo: '',
      coverImg: { img: '', progress: 100 },
    },
  }
}

/**
 * The openings add seeded application ids. 323 is 301 + 22, the position in `OWN` of the member's
 * rejected entry.
 */
const query = `activityId=${GALA}`
const laterStep: Opening = { query, stored: filledForm }

export default defineArea({
  records: {
    voteCampaigns: makeCampaigns,
    voteApplications: makeApplications,
    voteBallots: () => [],
    voteWatchReports: () => [],
  },
  hooks: {
    'vote-audit': {
      about:
        'Reviews a vote application: result "pass", "reject" or "down" (taken offline), with a reason. Without an id, the newest',
      fields: { applicationId: '', result: 'pass', reason: '' },
      run({ world, data: { applicationId, result, reason } }) {
        // The last application counts as the newest, which holds as long as new ones are appended.
        const application = applicationId ? applicationOf(world, applicationId) : world.voteApplications.at(-1)!
        const results: Record<string, object> = {
          pass: { applyState: 2 },
          reject: { applyState: 3, auditRemark: reason || '资料不完整' },
          down: { applyState: 2, downReason: reason || '内容不符合活动规则' },
        }
        // An unknown result is refused before the application is touched.
        const change = results[result] ?? refuse(255, 'result 须为 pass、reject 或 down')
        // Both remarks are emptied before the change is applied, so a passed entry keeps no reason
        // from an earlier decision. An entry taken offline stays in state 2, and `isLive` hides it
        // because of its `downReason`.
        return Object.assign(application, { auditRemark: '', downReason: '' }, change)
      },
    },
    'vote-time': {
      about: `Moves a vote campaign to a phase: ${Object.keys(PHASES).join(', ')}. Campaigns at /vote/activity/index?activityId=…: 30 has works and a watch rule, 31 has no works, 32 has not begun, 33 has ended, 34 is deleted`,
      fields: { activityId: String(GALA), phase: 'voting' },
      run({ world, data: { activityId, phase } }) {
        // Checks own keys only, so an inherited name such as `toString` does not count as a phase.
        if (!Object.hasOwn(PHASES, phase)) refuse(255, '没有这个阶段')
        const times = timesOf(phase)
        // Replaces just the four times. A deleted campaign stays deleted in whatever phase it is
        // put.
        Object.assign(campaignOf(world, activityId), times)
        return times
      },
    },
    'vote-watched': {
      about: 'Lists the reports of how long members have watched vote entries',
      run: ({ world }) => world.voteWatchReports,
    },
  },
  openings: {
    '/vote/activity/index': { as: 'guest', query },
    '/vote/details/index': { query: `${query}&applicationId=302` },
    '/vote/application/index': { query, stored: (world) => ({ VOTE_ACTIVITY_CONFIG_DATA: campaignOf(world, GALA) }) },
    '/vote/application/step-1': { query },
    '/vote/application/step-2': laterStep,
    '/vote/application/step-3': laterStep,
    '/vote/result/index': { query: `${query}&applicationId=323` },
  },
})
