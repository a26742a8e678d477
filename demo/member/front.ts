/*
 * Answers requests about a buyer's own account: profile, invoices, addresses, followed goods,
 * viewed products, password and WeChat login. Keys join an HTTP method and a path; values take the
 * call and return the data to send. Handlers change the records of `world` in place or replace its
 * arrays, so later calls on the same world see the result. Code after `refuse` relies on it not
 * returning.
 */
import { ids, refuse, sameId, say, timeText, whole, type Routes } from '../core'
import { addressesOf, memberCentre, memberInfo, regionCodes, setDefault } from '../areas/account/members'
import { bindMobile, bindWechat, checkSmsCode, memberByMobile, signIn } from '../areas/login/signIn'
import { productOf } from '../areas/goods/find'

/**
 * Fields that `updateInfo` writes as text on the member itself. Any other name except `gender`
 * ends up in `profile`.
 */
const OWN_FIELDS = ['memberNickName', 'memberAvatar', 'memberBirthday', 'memberEmail'] as const

export default {
  'GET member/getInfo': (call) => memberCentre(call, call.member()),
  'GET member/memberInfo': (call) => memberInfo(call, call.member()),
  'POST member/updateInfo': ({ data, member }) => {
    const own = member()
    // Only the fields sent are touched. `{ memberNickName: 'Li', gender: '2', city: 'Rome' }` sets
    // `own.memberNickName` to 'Li', `own.gender` to the number 2 and `own.profile.city` to 'Rome'.
    for (const [name, value] of Object.entries(data)) {
      // `find` rather than `includes`, because its result has the type of the listed names and can
      // index the member.
      const field = OWN_FIELDS.find((one) => one === name)
      if (field) own[field] = String(value)
      else if (name === 'gender') own.gender = Number(value)
      else own.profile[name] = String(value)
    }
    return say('修改成功')
  },
  'POST member/updateAddress': ({ data, member }) => {
    // Replaces the home address as a whole. From then on `fillPrompt` reports `isAddressEmpty:
    // false`.
    member().home = { ...regionCodes(data), detailAddress: String(data.detailAddress ?? '') }
    return say('保存成功')
  },
  'GET member/isBindMobile': ({ member }) => (member().memberMobile ? null : refuse(267, '尚未绑定手机号')),

  'GET member/getFreePayInfo': ({ member }) => {
    const { memberId, freePayAmount } = member()
    return freePayAmount ? { id: memberId, amount: freePayAmount } : null
  },

  'GET memberInvoice/list': (call) => {
    const { memberId } = call.member()
    const own = call.world.invoices.filter((invoice) => invoice.memberId === memberId)
    // The rows are copies, so `companyName` stays out of the stored invoices. It repeats the title
    // for `titleType` 2 and is null otherwise.
    return {
      list: whole(
        call,
        own.map((invoice) => ({ ...invoice, companyName: invoice.titleType === 2 ? invoice.invoiceTitle : null })),
      ),
    }
  },
  'POST memberInvoice/add': ({ world, data, member }) => {
    const { memberId } = member()
    const isDefault = Number(data.isDefault) || 0
    // Clears the member's other invoices before the new one is added, which leaves the new one as
    // the only default. With 0, an earlier default stays.
    if (isDefault) for (const invoice of world.invoices) if (invoice.memberId === memberId) invoice.isDefault = 0
    const invoiceId = world.newId()
    const { invoiceTitle, taxCode = '', receiverEmail = '' } = data
    world.invoices.push({
      invoiceId,
      memberId,
      invoiceTitle,
      taxCode,
      receiverEmail,
      isDefault,
      titleType: Number(data.titleType),
      invoiceType: Number(data.invoiceType),
    })
    return invoiceId
  },
  'POST memberInvoice/del': ({ world, data, member }) => {
    const { memberId } = member()
    // Invoices of other members stay even if their ids are listed. If 5 is the member's own and 6
    // is not, the ids 5 and 6 remove only 5.
    world.invoices = world.invoices.filter(
      (one) => one.memberId !== memberId || !ids(data.invoiceIds).some((id) => sameId(id, one.invoiceId)),
    )
    return say('删除成功')
  },

  'GET memberAddress/list': (call) => ({ list: whole(call, addressesOf(call, call.member())) }),
  'GET memberAddress/detail': (call) =>
    addressesOf(call, call.member()).find((address) => sameId(address.addressId, call.data.addressId)) ??
    refuse(255, '地址不存在'),
  'POST memberAddress/add': (call) => {
    const { world, data } = call
    const member = call.member()
    const { memberName, telMobile, addressAll, detailAddress } = data
    const own = {
      addressId: world.newId(),
      memberId: member.memberId,
      memberName,
      telMobile,
      addressAll,
      detailAddress,
    }
    const address = { ...own, ...regionCodes(data), isDefault: Number(data.isDefault) || 0 }
    // Must come before `addressesOf` is called below, so that the list given to `setDefault` can
    // contain the new address.
    world.addresses.push(address)
    setDefault(addressesOf(call, member), address)
    return say('添加成功', address.addressId)
  },
  'POST memberAddress/edit': (call) => {
    const { data } = call
    // The search covers the member's own addresses only, so the id of somebody else's address is
    // refused as not found.
    const all = addressesOf(call, call.member())
    const address = all.find((one) => sameId(one.addressId, data.addressId)) ?? refuse(255, '地址不存在')
    const { memberName, telMobile, addressAll, detailAddress } = data
    // Changes the stored object, which is also the one in `all`. Text fields absent from the
    // request become undefined, so callers send the complete address.
    Object.assign(address, {
      memberName,
      telMobile,
      addressAll,
      detailAddress,
      ...regionCodes(data),
      isDefault: Number(data.isDefault) || 0,
    })
    setDefault(all, address)
    return say('修改成功')
  },
  'POST memberAddress/del': (call) => {
    const { world, data } = call
    const member = call.member()
    const gone = addressesOf(call, member).filter((address) =>
      ids(data.addressIds).some((id) => sameId(id, address.addressId)),
    )
    // `includes` compares by identity, so `addressesOf` has to return the stored objects and not
    // copies.
    world.addresses = world.addresses.filter((address) => !gone.includes(address))
    setDefault(addressesOf(call, member))
    return say('删除成功')
  },
  'GET memberAddress/fillPrompt': ({ world, member }) => {
    const { home_address: rule } = world.settings
    // The setting 'force' gives a popup that must be filled in, an empty text gives no popup, and
    // another text gives a popup without force.
    return { forceFill: rule === 'force', isAddressEmpty: !member().home, needPopup: rule !== '' }
  },

  'POST followProduct/edit': ({ world, data, member }) => {
    const own = member()
    // Follows are kept per goods, while the request names products. Unknown products yield an
    // empty list and drop out.
    const goodsIds = ids(data.productIds).flatMap((id) => productOf(world, id)?.goods.goodsId ?? [])
    const kept = own.followGoodsIds.filter((id) => !goodsIds.includes(id))
    const isCollect = String(data.isCollect) === 'true'
    // With 7, 8 and 9 followed and a request for goods 9, following gives 9, 7, 8 and unfollowing
    // gives 7, 8.
    own.followGoodsIds = isCollect ? [...goodsIds, ...kept] : kept
    return say(isCollect ? '收藏成功' : '已取消收藏')
  },
  'POST productLookLog/add': ({ world, data, guest }) => {
    const own = guest()
    const found = productOf(world, data.productId)
    // Only entering counts; guests keep no history.
    if (!own || !found || Number(data.visitType) !== 1) return
    const { productId } = found.product
    // The newest view comes first. An earlier entry of the same product is dropped, so viewing 4
    // after 3, 4, 5 leaves 4, 3, 5.
    own.lookLogs = [{ productId, createTime: timeText() }, ...own.lookLogs.filter((log) => log.productId !== productId)]
  },

  'POST memberPassword/resetLoginPwd': ({ world, data }) => {
    checkSmsCode(data.verifyCode)
    const own = memberByMobile(world, data.memberMobile) ?? refuse(255, '该手机号尚未注册')
    own.password = String(data.loginPwd)
    return say('密码已重置，请重新登录')
  },

  // An unknown WeChat identity gets a key, with which it is bound to a mobile.
  'POST login/wechat/login': (call) => {
    // The first test keeps members without an `openid` from matching a request that has none
    // either.
    const own = call.world.members.find((member) => member.openid && member.openid === call.data.openid)
    return own ? signIn(call, own) : { redirect: 1, bindKey: call.data.openid }
  },
  'POST login/wechat/bindMobile': (call) => {
    checkSmsCode(call.data.smsCode)
    // `bindKey` is the openid handed out by the login above; its presence selects `bindWechat`.
    return signIn(call, call.data.bindKey ? bindWechat(call) : bindMobile(call))
  },
  'POST login/wechat/getOpenId': ({ data }) => `openid-${data.code}`,
} satisfies Routes
