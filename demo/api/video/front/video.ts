import type * as calls from '@/api/video/front/video'
import { APPROVED, workCard } from '../../../areas/works/works'
import { paged, refuse, sameId, type Answers } from '../../../core'

export default {
  'GET v3/video/front/video/list': (call) => {
    const { world, data } = call
    if (world.settings.video_switch !== '1') refuse(258, '短视频模块暂未开启')
    if (!data.labelId) return { labelList: world.workLabels, memberAvatar: call.guest()?.memberAvatar }
    const works = world.works.filter(({ state, labelId }) => state === APPROVED && sameId(labelId, data.labelId))
    const { list, pagination } = paged(
      call,
      works.map((work) => workCard(world, work)),
    )
    const themes = world.workThemes.filter(({ themeId }) => works.some((work) => work.themeId === themeId))
    const themeList = themes.map(({ image, ...theme }) => ({ ...theme, carouselImage: image }))
    return { videoList: list, themeList, pagination }
  },
  // Clicks are counted for the works' owners, who have no page to see them here.
  'POST v3/video/front/video/updateGoodsClickNum': () => null,
} satisfies Answers<typeof calls>
