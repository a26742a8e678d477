import { device } from '@/platform/device'
import { currentPosition } from '@/platform/location'
import { weixinCode } from '@/platform/wechat'
import { request } from '@/utils/request'

/** Adds the phone's position to the record. Returns the record unchanged when the position is unknown. */
export async function getAppLocation<T extends Record<string, unknown>>(record: T) {
  try {
    const { longitude, latitude, city = '', province } = await currentPosition()
    return {
      ...record,
      location: `${longitude},${latitude}`,
      cityName: city,
      // For a city that is also a province (直辖市), `provinceName` has no "市".
      ...(city && city === province && { provinceName: city.slice(0, -1) }),
    }
  } catch {
    return record
  }
}

/** Returns WeChat's login code, or '' when the phone has none. */
export const uniLogin = () => weixinCode().catch(() => '')

export async function getOpenid(code: string): Promise<string> {
  if (!code) return ''
  const answer = await request<string>({
    method: 'POST',
    url: 'v3/member/front/login/wechat/getOpenId',
    data: { code, source: 2 },
  }).catch(() => undefined)
  return answer?.state === 200 ? answer.data : ''
}

export const getSystemInfo = () => console.log('设备信息：', device)
