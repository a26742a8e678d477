/*
 * Registers the headlines with their switch, a state that turns them off, a hook that plays the
 * auditor, and start queries for the pages. Queries that need a seeded id are functions, because
 * ids are known only once the world is built.
 */
import { defineArea } from '../../area'
import { refuse, sameId, say, timeText } from '../../core'
import type { World } from '../../world'
import { AUDIT, auditHeadline } from './headlines'
import { makeHeadlines } from './seed'

/**
 * Finds a seeded headline by the beginning of its title and fails if there is none, so the titles
 * used below must match the seed.
 */
const idOf = ({ headlines }: World, title: string) => headlines.find((row) => row.title.startsWith(title))!.id

export default defineArea({
  records: { headlines: makeHeadlines },
  settings: { headlines_is_enable: '1' },
  states: {
    'no-headlines': {
      about: 'Headlines are switched off',
      run: (world) => void (world.settings.headlines_is_enable = '0'),
    },
  },
  hooks: {
    'headline-audit': {
      about: 'Approves a headline, by default the newest pending one. With a reason, refuses it',
      fields: { id: '', reason: '' },
      run: ({ world, data }) => {
        // Copies the list first, since reverse() would reorder the stored one. New headlines are
        // appended, so the last pending one is the newest. A given id is found in any audit state,
        // and auditHeadline then refuses it unless it is pending.
        const row = [...world.headlines]
          .reverse()
          .find((one) => (data.id ? sameId(one.id, data.id) : one.auditState === AUDIT.pending))
        auditHeadline(row ?? refuse(255, '没有待审核的头条'), data.reason, timeText())
        return say(data.reason ? '已拒绝' : '已通过')
      },
    },
  },
  openings: {
    '/extra/headlines/list': {
      as: 'guest',
      query: 'jumpType=shouye&titleType=2&showLevel=3&levelType=3&regionLevel=3&currentLevel=3&decoId=31&indexMark=1_0',
    },
    '/extra/headlines/details': {
      as: 'guest',
      query: (world) => `jumpType=shouye&levelType=3&headlinesId=${idOf(world, '古市镇明日逢墟')}`,
    },
    '/extra/headlines/publishDetail': { as: 'guest', query: 'headlinesId=1' },
    '/seller_headlines/index': { side: 'seller' },
    '/seller_headlines/add': { side: 'seller' },
    '/seller_headlines/details': { side: 'seller', query: (world) => `id=${idOf(world, '全网最好')}` },
  },
})
