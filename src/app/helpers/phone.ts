import { device } from '@/platform/device'
import { currentPosition } from '@/platform/location'
import { weixinCode } from '@/platform/wechat'
import { request } from '@/utils/request'

/** Adds the phone's place to the record; without one it stays as it is. */
export async function getAppLocation<T extends Record<string, unknown>>(record: T) {
  try {
    const { longitude, latitude, city = '', province } = await currentPosition()
    return {
      ...record,
      location: `${longitude},${latitude}`,
      cityName: city,
      // A city that is its own province goes without "市" there.
      ...(city && city === province && { provinceName: city.slice(0, -1) }),
    }
  } catch {
    return record
  }
}

/** WeChat's login code, where the phone gives one. */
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
