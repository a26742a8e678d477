import { storage } from '@/platform/storage'
import { base64Encode } from './base'
import { whenIdle } from './idle'
import { request } from './request'

const COMMON = 'ryxStatCommonProperty'
const SHOW_DEBUG = 'ryxStatShowDebug'
const PREVIOUS = 'member_behavior'

type Properties = Record<string, unknown>

interface StatEvent extends Properties {
  behaviorType: 'pv' | 'gpv' | 'spv' | 'cart' | 'fav' | 'fol' | 'buy' | 'pay' | 'sea' | 'reg'
}

/** Returns the stored record, or an empty one. */
export function getStatStorage(key: string): Properties {
  const value = storage.get<Properties>(key)
  return value && typeof value === 'object' ? value : {}
}

export function getUUID(): string {
  const fraction = Math.random().toString(16).replace('.', '')
  const tail = String(Math.random() * 31242)
    .replace('.', '')
    .slice(0, 8)
  return [Date.now(), Math.floor(Math.random() * 10_000_000), fraction, tail].join('-')
}

/** Adds properties to all later events. */
export const updateStatCommonProperty = (properties: Properties) =>
  storage.set(COMMON, { ...getStatStorage(COMMON), ...properties })

export function initStat(showDebug = false, properties: Properties = {}) {
  storage.set(SHOW_DEBUG, showDebug)
  updateStatCommonProperty({ ...properties, uuid: getStatStorage(COMMON).uuid || getUUID() })
}

/** Returns an empty place, because the statistics never ask the phone for its location. */
export const getLocation = async () => ({
  cityCode: '',
  cityName: '',
  location: '',
  provinceCode: '',
  provinceName: '',
})

const withoutEmpty = (properties: Properties) =>
  Object.fromEntries(Object.entries(properties).filter(([, value]) => !['undefined', 'null'].includes(String(value))))

async function send(properties: StatEvent, extra: Properties) {
  let event: Properties = { ...getStatStorage(COMMON), ...properties }
  if (!event.location) {
    const place = await getLocation()
    event = { ...event, ...place }
    updateStatCommonProperty(place)
  }
  if (storage.get(SHOW_DEBUG)) console.log('统计传输数据: ', event)
  event.memberId = getStatStorage('USER_INFO').memberId ?? event.memberId

  await new Promise<void>((resolve) => whenIdle(resolve))
  // Each event names the one before it and the time since then.
  const previous = getStatStorage(PREVIOUS)
  storage.remove(PREVIOUS)
  const answer = await request<{ id?: string } | null>({
    method: 'POST',
    url: 'v3/statistics/front/member/behavior/save',
    data: {
      u: base64Encode(JSON.stringify(withoutEmpty(event))),
      ...withoutEmpty(extra),
      _id: previous.id || '',
      ...(!!previous.duration && { duration: Date.now() - Number(previous.duration) }),
    },
  })
  if (answer?.code === 200) storage.set(PREVIOUS, { id: answer.data?.id ?? '', duration: Date.now() })
}

/** Reports a user's action to the statistics, in the background. A failed report is dropped. */
export function ryxStatEvent(properties: StatEvent, extra: Properties = {}) {
  send(properties, extra).catch(() => {})
}

/** Counts the view of a headline (头条). `counted` runs if the backend counts it as a new one. */
export function headlinesStatEvent(
  { id, titleType }: { id: number | string; titleType: number | string },
  counted?: () => void,
) {
  request({ method: 'POST', url: 'v3/system/front/headlines/addLook', data: { id, titleType } })
    .then((answer) => Number(answer?.data) === 1 && counted?.())
    .catch(() => {})
}
