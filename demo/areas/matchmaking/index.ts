import { defineArea, type Opening } from '../../area'
import { refuse, say } from '../../core'
import { OWNER } from '../account/seed'
import { codesOf } from '../address/regions'
import { memberByMobile } from '../login/signIn'
import { accountOf, userRecord } from './accounts'
import { ID_NUMBERS } from './opening'
import { judgeProfile } from './profile'
import * as seed from './seed'

const as = ({ mobile, memberId }: typeof seed.APPROVED): Opening => ({
  as: mobile,
  stored: (world) => ({ ly_user: userRecord(accountOf(world, memberId)!) }),
})
const approved = as(seed.APPROVED)
const beginner = as(seed.BEGINNER)

export default defineArea({
  records: {
    lyAccounts: seed.makeAccounts,
    lyMessages: () => [],
    lyMatchItems: seed.makeMatchItems,
    lyOrders: seed.makeOrders,
    lyRights: seed.makeRights,
  },
  adds: { members: seed.makeMembers },
  settings: { ly_realname_enabled: '1' },
  history(world) {
    world.members[0].home ??= { ...codesOf('浙江省丽水市松阳县古市镇红旗村水口'), detailAddress: '12号' }
    seed.tellHistory(world)
  },
  accounts: seed.accounts,
  states: {
    'ly-no-realname': {
      about: 'Matchmaking asks for no real-name verification',
      run: ({ settings }) => void (settings.ly_realname_enabled = '0'),
    },
  },
  knobs: { 'no-face': { about: `The phone has no face check (an ID number that passes: ${ID_NUMBERS[OWNER]})` } },
  hooks: {
    'ly-audit': {
      about: 'Matchmaking judges a submitted profile: 2 approved, 3 or 4 rejected, 5 returned for supplements',
      fields: { mobile: '13800138000', result: '2', reason: '头像不清晰，请重新上传' },
      run({ world, data }) {
        const member = memberByMobile(world, data.mobile) ?? refuse(255, '没有这个会员')
        const account = accountOf(world, member.memberId) ?? refuse(255, '该会员尚未开通vu账号')
        judgeProfile(world, account, Number(data.result), String(data.reason ?? ''))
        return say('已审核')
      },
    },
  },
  openings: {
    '/ly/home/index': approved,
    '/ly/message/index': approved,
    '/ly/register/index': { as: seed.STRANGER.mobile },
    '/ly/agreement/index': {
      query: 'mode=inherit',
      stored: () => ({ ly_inherit_draft: { idempotentKey: 'LYINHERIT_ACTIVATE1', fields: [] } }),
    },
    '/ly/inherit/confirm': {},
    '/ly/inherit/todo': beginner,
    '/ly/verify/index': beginner,
    '/ly/profile/basic': as(seed.REJECTED),
    '/ly/profile/personal': approved,
    '/ly/profile/family': beginner,
    '/ly/mate-req/index': approved,
    '/ly/privacy/index': approved,
    '/ly/consent/index': approved,
    '/ly/safety/index': approved,
    '/ly/my-data/index': approved,
  },
})
