/*
 * Checks the pure helpers behind the works pages: reading a page query, sizing the picture box,
 * turning an author's permission record into notices, and preparing a draft for release. The
 * permission table feeds the same record to the header tips and to the release button, because the
 * two can differ. The draft tests load a stored work, then compare what would be sent with what is
 * reported as missing.
 */
import { expect, test } from 'vitest'
import { hindranceOf, tipsOf } from './author/permission'
import { draftOf, isFilledIn, lackOf, workRelease } from './release/draft'
import { cartTopicOf, openedWorkId, pictureRatio } from './rules'

test('the work id comes from the query or a scanned code; the cart gets the fourth topic id, else the last', () => {
  expect(openedWorkId({ scene: 'video_id%3D42' })).toBe('42')
  expect(openedWorkId({ scene: 'video_id%3D42', video_id: '7' })).toBe('7')
  // With five ids the fourth is taken ('14'); with two, the last one steps in ('12'). An
  // `isJinGang` of '0' gives an empty object, hence undefined.
  const decoId = (zhuangTiIds: string, isJinGang = '1') => cartTopicOf({ isJinGang, zhuangTiIds }).decoId
  expect([decoId('11,12,13,14,15'), decoId('11,12'), decoId('11', '0')]).toEqual(['14', '12', undefined])
})

// 1080 / 1920 is 0.5625, which is raised to the minimum of 0.75. A width of 0 gives a square box.
test.each([
  [1080, 1920, 0.75],
  [1080, 720, 1.5],
  [0, 720, 1],
])('a first picture of %i × %i gives the post a picture box with the aspect ratio %d', (width, height, ratio) =>
  expect(pictureRatio({ videoId: 1, videoName: '', state: 2, width, height })).toBe(ratio),
)

// In the last row nothing hinders the release, yet the header still shows a tip.
test.each([
  [{ permissionState: 2 }, [], undefined],
  [{ permissionState: 0 }, ['状态> 是否立即申请发布权限'], '是否立即申请发布权限'],
  [{ permissionState: 3, remark: '缺头像' }, ['状态> 状态：缺头像'], '缺头像'],
  [{ permissionState: 4, forbidReason: '广告' }, ['状态 状态：广告'], '广告'],
  [{ permissionState: 4, remark: '甲', forbidReason: '乙' }, ['状态 禁止发布：甲,乙'], '禁止发布：甲,乙'],
  [{ permissionState: 2, roleType: 2, liveState: 0, remark: '停播' }, ['状态 状态：停播'], undefined],
])('an author with %j gets the header tips %j and the release notice: %s', (record, tips, button) => {
  const author = { authorId: 1, permissionStateValue: '状态', ...record }
  expect(tipsOf(author).map(({ label, text }) => `${label} ${text}`)).toEqual(tips)
  expect(hindranceOf(author, 'button')?.text).toBe(button)
})

const detail = { videoName: '晒秋', introduction: '屋顶', labelId: 1 }

test.each([
  ['[{"width":1,"height":2},{"width":3,"height":4}]', 3, '[{"width":3,"height":4},{"width":0,"height":0}]'],
  ['broken', 0, '[{"width":0,"height":0},{"width":0,"height":0}]'],
])('an edited post with the stored sizes %s sends one path and one size per picture', (sizes, width, imageInfo) => {
  const draft = draftOf(2, { ...detail, videoImage: 'a,b,c', videoImageUrl: ['/a', '/b', '/c'], imageInfo: sizes })
  // Path and size must leave together with the picture: 'b' keeps 3 × 4, which also supplies the
  // width of 3, and 'c' has no stored size and is sent as 0 × 0.
  draft.images.shift()
  expect(workRelease(draft)).toMatchObject({ videoImage: 'b,c', width, imageInfo, storeId: '', goodsIds: '' })
  expect(lackOf(draft)).toBe('请输入正文内容')
})

test('a video is sent with its file paths; a title of only spaces enables the button but is refused', () => {
  const files = { videoPath: 'v', videoPathUrl: '/v', videoThemeImage: 'c', videoThemeImageUrl: '/c' }
  const draft = draftOf(1, { ...detail, ...files, videoName: ' ' })
  expect(workRelease(draft)).toMatchObject({ videoPath: 'v', videoThemeImage: 'c', width: 0 })
  expect([isFilledIn(draft), lackOf(draft)]).toEqual([true, '请输入标题'])
})
