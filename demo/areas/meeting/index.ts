import { defineArea } from '../../area'
import { MINUTE, timeText } from '../../core'
import { banner, slide } from '../home/decoParts'
import type { Meeting } from './records'

/** Two guests have the same name, so that a search finds both. One of them has signed in. */
const GUESTS = ['陈秋月', '王建国', '王建国', '王守田', '叶春兰', '梁满仓', '周云山', '李青竹']

const makeMeetings = (): Meeting[] => [
  {
    id: 1,
    meetingTitle: '松阳农产品产销对接会',
    headImg: slide('handshake-red', '产销对接会', '松阳县文化中心 · 三楼大厅'),
    tailImg: banner('sheaf-of-rice-cream', '好货出山 好客进村', '请于开会前十五分钟入座'),
    attendees: GUESTS.map((attendeeName, at) => ({
      id: 7201 + at,
      attendeeName,
      seat: `${1 + (at % 3)}排${6 + at}座`,
      signTime: at === 1 ? timeText(Date.now() - 20 * MINUTE) : '',
    })),
  },
]

export default defineArea({
  records: { meetings: makeMeetings },
  openings: { '/meet/index/index': { as: 'guest', query: 'id=1' } },
})
