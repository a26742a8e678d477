import { videoSettingGetSettingList } from '@/api/video/front/setting'
import { rowsOf } from '@/utils/request'

/** Loads settings of the works zone as numbers. A missing setting is 0. */
export async function worksSettings<Name extends string>(...names: Name[]) {
  const rows = await rowsOf(videoSettingGetSettingList({ str: names.join() }))
  const valueOf = (name: string) => Number(rows.find((row) => row.name === name)?.value) || 0
  return Object.fromEntries(names.map((name) => [name, valueOf(name)])) as Record<Name, number>
}
