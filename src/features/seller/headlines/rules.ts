import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import type { HeadlineTag } from '@/api/system/front/headlines'
import type { HeadlineFilter, SellerHeadline, SentHeadline } from '@/api/system/seller/headlines'
import type { Tone } from '@/components/controls/types'
import { daysText } from '@/components/forms/moments'
import type { FilterField } from '@/components/lists/filters'
import { isBlank } from '@/utils/checks'
import { recordIn } from '@/utils/jsonText'
import type { Id } from '@/utils/types'

export const [TEXT, LINK] = [1, 2]
export const [PENDING, REFUSED] = [1, 2]

export const AUDIT_BADGES: Record<number, { text: string; tone: Tone } | undefined> = {
  1: { text: '待审核', tone: 'orange' },
  2: { text: '审核拒绝', tone: 'red' },
  3: { text: '审核通过', tone: 'green' },
}

/** `missing` is the message for a link without its required target. */
export const LINK_TYPES: { urlType: string; name: string; missing?: string }[] = [
  { urlType: '', name: '无操作' },
  { urlType: 'keyword', name: '关键字', missing: '请输入关键字' },
  { urlType: 'webShop', name: '本网店' },
  { urlType: 'goods', name: '商品', missing: '请选择商品' },
  { urlType: 'url', name: '链接地址', missing: '请输入链接地址' },
]

export const isEnabled = ({ state }: SellerHeadline) => Number(state) === 1
export const stateText = (headline: SellerHeadline) => (isEnabled(headline) ? '启用' : '禁用')

const numbered = (labels: string[], first: number) => labels.map((label, at) => ({ label, value: first + at }))

export const filterFields = (isAudit: boolean, tags: HeadlineTag[]): FilterField<HeadlineFilter>[] => [
  { label: '头条标题', key: 'title' },
  { label: '头条标签', key: 'tagId', options: tags.map(({ id, tagName }) => ({ value: id, label: tagName })) },
  {
    label: '创建时间',
    period: ['startTime', 'endTime'],
    of: 'moments',
    format: daysText,
    placeholder: '开始时间 ~ 结束时间',
  },
  isAudit
    ? { label: '审核状态', key: 'auditState', options: numbered(['待审核', '审核不通过', '审核通过'], 1) }
    : { label: '状态', key: 'state', options: numbered(['禁用', '启用'], 0) },
]

export interface Link {
  /** Id of the shop, or data of the linked goods. */
  info: Id | { goodsName?: string }
  url: Id
  url_type: string
}

export const emptyLink = (url_type = ''): Link => ({ info: '', url: '', url_type })
const linkIn = (urlInfo: string): Link => ({ ...emptyLink(), ...recordIn<Link>(urlInfo) })
export const goodsNameOf = ({ info }: Link) => (typeof info === 'object' && info?.goodsName) || ''

/** Links to a goods. Choosing the linked goods again removes the link. */
export function withGoods(link: Link, goods: SellerGoodsListItem): Link {
  const { actualSales, goodsId, goodsName, goodsPrice, mainImage, productId: defaultProductId } = goods
  if (String(link.url) === String(goodsId)) return emptyLink('goods')
  const info = { actualSales, goodsId, goodsName, goodsPrice, mainImage, defaultProductId }
  return { info, url: goodsId, url_type: 'goods' }
}

/** Returns a label and a value for the details page: the headline's text, or the target of its link. */
export function targetOf({ clickType, content, urlType, urlTypeValue, urlInfo, storeName }: SellerHeadline) {
  if (Number(clickType) === TEXT) return { label: '头条内容', value: content }
  const link = linkIn(urlInfo)
  const values: Record<string, Id | undefined> = { '': '无操作', webShop: storeName, goods: goodsNameOf(link) }
  const label = urlTypeValue || LINK_TYPES.find((one) => one.urlType === (urlType ?? ''))?.name || ''
  return { label, value: values[urlType ?? ''] ?? link.url }
}

export function reasonsOf({ auditState, headlinesAuditRemark }: SellerHeadline): string[] {
  const reasons = recordIn(headlinesAuditRemark?.passRemark)
  return Number(auditState) === REFUSED && Array.isArray(reasons) ? reasons.flatMap((one) => one?.content || []) : []
}

type HeadlineForm = Omit<SentHeadline, 'id' | 'isNewSubmit' | 'urlInfo' | 'sort'> & {
  urlInfo: Link
  sort: string
}

export const formOf = (record?: SellerHeadline): HeadlineForm => ({
  title: record?.title ?? '',
  tagId: record?.tagId ?? '',
  clickType: Number(record?.clickType) || TEXT,
  content: record?.content ?? '',
  urlType: record?.urlType ?? '',
  urlInfo: linkIn(record?.urlInfo ?? ''),
  imgPath: record?.imgPath ?? '',
  sort: String(record?.sort ?? ''),
})

export function sortMessage(sort: string) {
  if (!Number.isFinite(Number(sort))) return '排序只能输入纯数字'
  return Number(sort) < 0 ? '请输入大于0的排序值' : ''
}

export const linkMessage = ({ clickType, urlType, urlInfo }: HeadlineForm) =>
  clickType === LINK && isBlank(urlInfo.url) && LINK_TYPES.find((one) => one.urlType === urlType)?.missing

export function sentOf(form: HeadlineForm) {
  const isLink = form.clickType === LINK
  const link = { ...form.urlInfo, url_type: form.urlType }
  return { ...form, content: isLink ? '' : form.content, urlInfo: JSON.stringify(isLink ? link : '') }
}
