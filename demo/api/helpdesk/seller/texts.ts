/*
 * Builds the routes with which a shop manages three families of chat texts: auto, quick and
 * problem. The families share one list in world.chatTexts and are told apart by their family
 * field. One set of handlers is written once and bound to a family by routesOf, then the results
 * are merged into one route table.
 */
import type * as calls from '@/api/helpdesk/seller/texts'
import { textsOf } from '../../../areas/chat/chat'
import type { ChatText } from '../../../areas/chat/records'
import { shopRow } from '../../../areas/shop/own'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

const LONGEST = 200

function routesOf(family: calls.TextFamily) {
  // The id has another name in each family, such as autoMsgId or quickMsgId, in requests and in
  // answers.
  const idField = `${family}MsgId`
  const shown = ({ id, msgContent, msgReply, isShow, sort }: ChatText) => ({
    [idField]: id,
    msgContent,
    msgReply,
    isShow,
    sort,
  })
  // Filtering by family first means that an id from another family is not found. The filter makes
  // a new list but keeps the stored objects, so changes to the result reach world.
  const own = (call: Call) =>
    shopRow(
      call,
      call.world.chatTexts.filter((text) => text.family === family),
      'id',
      call.data[idField],
    )

  function written({ data }: Call) {
    // A missing text becomes '', so the length checks below can rely on strings.
    const [msgContent, msgReply] = [data.msgContent, data.msgReply].map((text) => String(text ?? '').trim())
    // Only the problem family needs a reply as well as a message.
    if (!msgContent || (family === 'problem' && !msgReply)) refuse(255, '内容不能为空')
    if (msgContent.length > LONGEST || msgReply.length > LONGEST) refuse(255, `内容最多${LONGEST}个字`)
    // The pattern takes one to three digits, so "0" and "999" pass while "-1", "1.5" and "1000"
    // are refused.
    if (!/^\d{1,3}$/.test(data.sort)) refuse(255, '排序请输入0到999的整数')
    return { msgContent, msgReply, isShow: Number(data.isShow) ? 1 : 0, sort: Number(data.sort) }
  }

  // Routes for the welcome texts (`auto`). For other kinds of texts, the last line replaces "auto" in the path.
  const answers = {
    'GET v3/helpdesk/seller/mobile/auto/list': (call) =>
      paged(call, textsOf(call.world, call.seller().storeId, family).map(shown)),
    'GET v3/helpdesk/seller/mobile/auto/detail': (call) => shown(own(call)),
    'POST v3/helpdesk/seller/mobile/auto/add': (call) => {
      call.world.chatTexts.unshift({ id: call.world.newId(), storeId: call.seller().storeId, family, ...written(call) })
      return say('添加成功')
    },
    'POST v3/helpdesk/seller/mobile/auto/update': (call) => {
      // Both arguments are worked out before anything is assigned, so refused input leaves the
      // text unchanged.
      Object.assign(own(call), written(call))
      return say('修改成功')
    },
    'POST v3/helpdesk/seller/mobile/auto/isShow': (call) => {
      own(call).isShow = Number(call.data.isShow) ? 1 : 0
      return say('设置成功')
    },
    'POST v3/helpdesk/seller/mobile/auto/delete': (call) => {
      call.world.chatTexts.splice(call.world.chatTexts.indexOf(own(call)), 1)
      return say('删除成功')
    },
  } satisfies Answers<ReturnType<typeof calls.shopTexts<'auto'>>>
  return Object.entries(answers).map(([route, answer]) => [route.replace('auto', family), answer])
}

/**
 * Six routes for each of three families make 18 entries.
 */
export default Object.fromEntries((['auto', 'quick', 'problem'] as const).flatMap(routesOf))
