/*
 * Gives sellers access to the headlines of their own shop: listing, reading one, checking a
 * submitted form and filing it. A filed headline stays hidden from buyers until auditHeadline
 * passes it.
 */
import type { SentHeadline } from '@/api/system/seller/headlines'
import { refuse, sameId, timeText, type Call } from '../../core'
import { storeOf } from '../goods/find'
import { AUDIT, TAGS } from './headlines'
import type { Headline } from './records'

const LINK_NAMES: Record<string, string> = { keyword: '关键字', webShop: '本网店', goods: '商品', url: '链接地址' }

export function ownHeadlines({ world, seller }: Call) {
  const { storeId } = seller()
  return world.headlines.filter((row) => row.storeId === storeId)
}

/**
 * Searches only the seller's own rows, so the id of another shop's headline gets the same refusal
 * as an unknown one.
 */
export const ownHeadline = (call: Call) =>
  ownHeadlines(call).find((row) => sameId(row.id, call.data.id)) ?? refuse(255, '头条不存在')

/**
 * The audit remark is null until there is an audit time. The reason for a refusal is wrapped as a
 * JSON list with one entry.
 */
export const sellerRow = ({ world }: Call, row: Headline) => ({
  ...row,
  fullImgPath: row.imgPath,
  tagTitle: TAGS.find(({ id }) => id === row.tagId)?.tagName,
  clickTypeValue: row.clickType === 1 ? '头条内容' : '头条链接',
  urlTypeValue: LINK_NAMES[row.urlType] ?? '无操作',
  storeName: storeOf(world, row.storeId)?.storeName,
  headlinesAuditRemark: row.auditTime
    ? {
        submitTime: row.auditTime,
        auditStateValue: row.auditState === AUDIT.passed ? '审核通过' : '审核拒绝',
        passRemark: row.failReason ? JSON.stringify([{ content: row.failReason }]) : '',
      }
    : null,
})

/**
 * Picks the fields one by one, so an id, shop or audit state sent along with the form is dropped.
 */
export function enteredOf({ title, tagId, clickType, content, urlType, urlInfo, imgPath, sort }: SentHeadline) {
  if (!title) refuse(255, '请输入标题')
  if (!TAGS.some(({ id }) => sameId(id, tagId))) refuse(255, '头条标签不存在')
  return { title, tagId: Number(tagId), clickType, content, urlType, urlInfo, imgPath, sort: Number(sort) }
}

export function fileHeadline({ world, seller, data }: Call<SentHeadline>) {
  const own = { id: world.newId(), storeId: seller().storeId, createTime: timeText() }
  world.headlines.push({ ...enteredOf(data), ...own, lookNum: 0, state: 0, auditState: AUDIT.pending })
  return own.id
}
