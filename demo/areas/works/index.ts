/*
 * Registers the works zone: its seeded records, its settings, the object store under `videos/`,
 * and hooks that play the platform's part. The seed functions build the starting data, and the
 * hooks then change those same records through `auditWork` and `authorOfMember`. Some accounts and
 * openings name ids and phone numbers from the seed data, so both must change together.
 */
import { defineArea } from '../../area'
import { refuse } from '../../core'
import { authorIdOf, authorOfMember, PERMISSION } from './authors'
import { serveObjects } from './objectStore'
import { makeApplicants, makeAuthors, makeComments, makeLabels, makeThemes, makeWorks } from './seed'
import { AUDIT, auditWork, workOf } from './works'

export default defineArea({
  records: {
    works: makeWorks,
    workLabels: makeLabels,
    workThemes: makeThemes,
    authors: makeAuthors,
    workComments: makeComments,
    // Starts empty; credentials, uploads and the `oss-fail` hook fill it while the demo runs.
    objectStore: () => ({ tokens: {}, uploads: {}, failures: {} }),
  },
  adds: { members: makeApplicants },
  settings: { bind_goods_num: '5', member_bind_goods: '1' },
  serves: { 'videos/': serveObjects },
  states: {
    'works-closed': {
      about: 'The works zone is switched off',
      // `void` drops the assigned value, so the state returns nothing.
      run: ({ settings }) => void (settings.video_switch = '0'),
    },
  },
  hooks: {
    'work-audit': {
      about:
        'The platform approves a work. With a remark it refuses. Without a videoId, the newest waiting one is meant',
      fields: { videoId: '', remark: '' },
      run({ world, data }) {
        // `works` is kept newest first, so `find` meets the newest one waiting for the platform.
        // Works that still wait for the shop are passed over.
        const id = data.videoId || world.works.find(({ auditState }) => auditState === AUDIT.platform)?.videoId
        const work = workOf(world, id)
        // The remark alone decides: without one the work passes, with any text it is refused for
        // that reason. A work that isn't waiting for the platform is turned down by `auditWork`.
        auditWork(work, 'platform', !data.remark, data.remark ?? '')
        return { videoId: work.videoId }
      },
    },
    'author-audit': {
      about: 'The platform gives a member the right to publish (2), refuses it (3) or withdraws it (4)',
      fields: { mobile: '13800250001', state: '2', remark: '', forbidReason: '' },
      run({ world, data: { mobile, state, remark = '', forbidReason = '' } }) {
        const member = world.members.find(({ memberMobile }) => memberMobile === mobile) ?? refuse(255, '会员不存在')
        // Text that is no number, and '0' too, falls back to 2, so this hook can't set the state
        // back to none.
        const permissionState = Number(state) || PERMISSION.given
        // Writes into the stored author, which is created here if the member has none. Both
        // reasons are written each time, so a call without them clears those of an earlier
        // decision.
        return Object.assign(authorOfMember(world, member.memberId), { permissionState, remark, forbidReason })
      },
    },
    'oss-fail': {
      about: 'Makes a part of a large video (by its number), or the "credentials", fail as often as "times" says',
      fields: { what: '3', times: '4' },
      // Replaces the count rather than adding to it. With '3' and '4', the next four attempts to
      // put part 3 fail.
      run: ({ world, data }) => (world.objectStore.failures[data.what] = Number(data.times)),
    },
  },
  accounts: [
    { mobile: '13800250001', about: 'Has applied for the right to publish works. 13800138005 has not applied yet' },
    { mobile: '13800250002', about: 'Was refused the right to publish works' },
    { mobile: '13800250003', about: 'Has lost the right to publish works' },
  ],
  openings: {
    '/pages/index/information': {},
    '/extra/svideo/svideoList': {},
    '/extra/svideo/svideoRecTopic': { query: 'theme_id=1&title=灶台上的年味' },
    '/extra/svideo/svideoPlay': { query: `video_id=803&author_id=${authorIdOf(1001)}&curLabelId=1`, as: '13800138001' },
    '/extra/svideo/svideoSearch': { stored: () => ({ hisRyxSearchSv: '红薯~竹篮~老王' }) },
    '/extra/svideo/svideoAuthorList': { query: 'search_name=老' },
    '/extra/svideo/svideoRelease': { query: 'roleType=2' },
    '/extra/svideo/svideoSeleGoods': { query: 'bindGoodsNum=5&storeId=102' },
    '/extra/svideo/myVideo': {},
    '/extra/svideo/liveAuthorInfo': {},
    '/extra/svideo/liveEditAuthorInfo': { query: 'type=nick_name&val=陈秋月' },
    '/extra/svideo/liveAttention': { query: 'type=2' },
    '/extra/svideo/svideoComments': {},
    '/extra/graphic/graphicDetail': { query: 'video_id=808' },
    '/extra/graphic/graphicRelease': { query: 'video_id=903' },
    '/extra/graphic/store_sel_box': { query: 'jSelOne=1' },
    '/up_oss/up_demo': {},
    '/up_oss/webview_oss': {},
    '/seller_content/index': { side: 'seller' },
    '/seller_content/detail': { side: 'seller', query: 'videoId=911' },
    '/seller_content/bindPhone': { side: 'seller' },
  },
})
