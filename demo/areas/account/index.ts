import { defineArea } from '../../area'
import { timeText } from '../../core'
import { first } from '../order/seed'
import { makeMembers } from './seed'

const HOUR = 3_600_000

export default defineArea({
  records: { members: makeMembers },
  history(world) {
    world.members[0].lookLogs = ['糖炒板栗仁', '山野土蜂蜜', '福鼎老白茶饼', '手工桃酥'].map((name, at) => ({
      productId: first(world, name),
      createTime: timeText(Date.now() - at * 17 * HOUR),
    }))
  },
  accounts: [
    { mobile: '13800138000', about: 'Has orders of every kind, money, points, coins and a shop' },
    { mobile: '13800138001', about: 'A buyer with one address and no orders' },
    { mobile: '13800138005', about: 'New: no money, no payment password' },
    { mobile: '13800138008', about: 'Bound to another WeChat' },
    { mobile: '13800138009', about: 'Locked: cannot sign in' },
  ],
  states: {
    'no-mobile': {
      about: 'The member has no mobile',
      run: ({ members }) => void (members[0].memberMobile = ''),
    },
  },
  openings: {
    '/pages/user/user': {},
    '/pages/userinfo/userinfo': {},
  },
})
