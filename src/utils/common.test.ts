import { expect, test } from 'vitest'
import { base64Encode, weBtoa } from './base'
import * as common from './common'
import { emoji, initNum } from './content'
import * as dates from './dates'
import { filters } from './filters'

const march = new Date(2024, 2, 5, 9, 7, 3)
const data = (...values: unknown[]) => [{ data: values }]

const table: [string, unknown, unknown][] = [
  ['price: decimals of 12.5', common.$getPartNumber(12.5, 'decimal'), '.50'],
  ['price: decimals of 0', common.$getPartNumber(0, 'decimal'), '.00'],
  ['price: long decimals', common.$getPartNumber('12.345', 'decimal'), '.345'],
  ['price: whole part', common.$getPartNumber(12.5, 'int'), '12'],
  ['price: null', common.$getPartNumber(null, 'int'), false],
  ['price: split in two', filters.toSplit(filters.toFix(8)), ['8', '00']],
  ['price: two decimals', [filters.toFix(null), filters.toFix('12'), filters.toFix(1.005)], ['0.00', '12.00', '1.00']],

  ['counter: up to 10000', common.$formatW(10000), 10000],
  ['counter: above 10000', common.$formatW(10001), '1w'],
  ['counter: one decimal', common.$formatW(15000), '1.5w'],
  ['live counter', [9999, 10000, 12345].map(initNum), [9999, '1w', '1.23w']],

  ['masked names', ['ABC', 'AB', 'A'].map(filters.toAnonymous), ['A****B', 'A****A', 'A****']],
  [
    'cut text',
    [common.$ellipsisWord('一二三四', 3), common.$ellipsisWord('一二三', 3), common.$ellipsisWord(null, 3)],
    ['一二三...', '一二三', ''],
  ],
  ['Chinese numerals', [0, 8, 9].map(filters.toReplace), ['一', '九', undefined]],

  [
    'escaped markup',
    common.quillEscapeToHtml('&LT;img src="a"&gt;&amp;lt;'),
    '<img class="rich_text_image" src="a">&lt;',
  ],
  ['Base64 of UTF-8', [base64Encode('茶a'), base64Encode('')], ['6Iy2YQ==', '']],
  ['Base64 of bytes', weBtoa('\xff\xd8'), '/9g='],
  [
    'emoticons',
    [emoji.length, emoji[9], emoji[59]],
    [60, { title: '囧', src: 'emo_10.gif' }, { title: '伤心', src: 'emo_60.gif' }],
  ],
  ['date', dates.Format(march, 'yyyy-MM-dd'), '2024-03-05'],
  ['date: digits in a row', dates.Format(march, 'yyyyMMddhhmmss'), '20240305090703'],
  ['date: year, month, quarter', dates.Format(march, 'yy M q'), '24 3 1'],
  ['date of a chat', dates.$formatChatTime('2024-03-05 09:07:03'), '2024年03月05日 09:07'],
  ['date from seconds', filters.getDateTime1(String(march.getTime() / 1000)), '2024-03-05 09:07:03'],
  ['31 January and a month', dates.DateAdd(new Date(2024, 0, 31, 8), 'm', 1), new Date(2024, 2, 2, 8)],
  [
    'a quarter earlier, a week later',
    [dates.DateAdd(march, 'q', -1), dates.DateAdd(march, 'w', 1)].map((date) => dates.Format(date!, 'yyyy-MM-dd')),
    ['2023-12-05', '2024-03-12'],
  ],
  ['date plus an unknown unit', dates.DateAdd(march, 'x' as 'd', 1), undefined],
  ['no time after three minutes', dates.$isShowTime('2024-03-05 09:07:03', '2024-03-05 09:10:03'), false],
  ['chat time after a longer gap', dates.$isShowTime('2024-03-05 09:07:03', '2024-03-05 09:10:04'), true],
  ['no time before the first message', dates.$isShowTime('', '2024-03-05 09:10:04'), false],

  ['unavailable goods removed', common.$filterInvalidGoods(data({ url_type: 'goods', info: { state: 2 } })), []],
  [
    'goods of unknown state stay',
    common.$filterInvalidGoods(data({ url_type: 'goods', info: {} })),
    data({ url_type: 'goods', info: {} }),
  ],
  [
    'only blocks of goods are filtered',
    common.$filterInvalidGoods([
      { type: 'dapei', data: { info: [{ state: 3 }, { state: 5 }, { state: 0 }] } },
      { type: 'tuijianshangpin', data: { info: [{ state: 5 }] } },
      { type: 'svideo', data: { info: [{ state: 2 }] } },
      { data: 'x' },
    ]),
    [
      { type: 'dapei', data: { info: [{ state: 3 }, { state: 0 }] } },
      { type: 'svideo', data: { info: [{ state: 2 }] } },
      { data: 'x' },
    ],
  ],
  ['no decoration', common.$filterInvalidGoods(null as never), null],
]

test.each(table)('%s', (_, result, expected) => expect(result).toEqual(expected))

test('weBtoa() throws if a character is not a single byte', () => expect(() => weBtoa('茶')).toThrow(TypeError))
