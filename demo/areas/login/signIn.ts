/*
 * Registers members, binds mobile numbers and WeChat identities to them, and signs them in and
 * out. The mobile number is the key by which `memberByMobile` finds a member. `signIn` moves the
 * guest's cart over and adds a token to `member.tokens`, and `signOut` takes tokens out of these
 * lists again. Refusals go through `refuse`, and the code after it counts on it not returning.
 */
import { ids, refuse, type Call } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { newMember } from '../account/seed'
import { productOf } from '../goods/find'
import { bind } from '../promoter/promoters'

export const SMS_CODE = '246810'
/** Access token in the state "signed-in". */
export const TOKEN = 'demo-member'

export const memberByMobile = (world: World, mobile: unknown) =>
  world.members.find((member) => member.memberMobile === String(mobile))

export function checkSmsCode(code: unknown) {
  if (String(code) !== SMS_CODE) refuse(255, '验证码不正确，请重新输入')
}

export function register(world: World, mobile: unknown, more: Partial<Member> = {}) {
  if (!/^1[3-9]\d{9}$/.test(String(mobile))) refuse(255, '请输入正确的手机号!')
  // `more` is spread last, so its fields replace the defaults. Existing members with the same
  // number are not looked for here; `bindWechat` does that before it calls.
  const member = { ...newMember(world.newId(), String(mobile)), ...more }
  world.members.push(member)
  return member
}

/** Binds a WeChat identity to a mobile number. An existing member gets a new identity only with `bindType` 3. */
export function bindWechat({ world, data: { mobile, bindKey: openid, bindType } }: Call) {
  // A member registered here already carries this `openid`, so the check below lets them pass with
  // any `bindType`.
  const own = memberByMobile(world, mobile) ?? register(world, mobile, { openid })
  if (own.openid !== openid && Number(bindType) !== 3) {
    // Code 245 reports a member who has another WeChat identity, 267 one who has none yet.
    own.openid ? refuse(245, own.memberNickName) : refuse(267, '该手机号已被绑定', own.memberName)
  }
  own.openid = openid
  return own
}

/** Binds a mobile number to the signed-in member. Only `bindType` 3 takes it from another member. */
export function bindMobile({ world, data, member }: Call) {
  const own = member()
  const holder = memberByMobile(world, data.mobile)
  if (holder && holder !== own) {
    if (Number(data.bindType) !== 3) refuse(267, '该手机号已被绑定', holder.memberName)
    // The former holder loses the number first. If two members shared it, `memberByMobile` would
    // return whichever comes first in the list.
    holder.memberMobile = ''
  }
  own.memberMobile = String(data.mobile)
  return own
}

/** Adds the lines of the guest's cart to the member's cart. */
function takeGuestCart({ world, data }: Call, { memberId }: Member) {
  const lines: { productId: number; buyNum: number }[] = data.cartInfo ? JSON.parse(data.cartInfo) : []
  for (const { productId, buyNum } of lines) {
    const found = productOf(world, productId)
    // Goods that are missing or not on sale are skipped without an error, so an old guest cart
    // cannot stop the sign-in.
    if (!found || found.goods.state !== 3) continue
    const { goods, product } = found
    const own = world.carts.find(
      (line) => line.memberId === memberId && line.cartType === 1 && line.productId === product.productId,
    )
    // A product already in the cart gets the sum: 3 pieces plus 2 from the guest make 5 in one
    // line.
    if (own) own.buyNum += Number(buyNum)
    else {
      const { goodsId, storeId } = goods
      const ids = { cartId: world.newId(), memberId, goodsId, productId: product.productId, storeId, unionStoreId: 0 }
      world.carts.push({ ...ids, cartType: 1, buyNum: Number(buyNum), isChecked: 1, promotionId: 0, promotionType: 0 })
    }
  }
}

/** Signs the member in on one more phone, and returns the login record. */
export function signIn(call: Call, member: Member) {
  // This check comes first, so a locked member gets neither cart lines nor a token.
  if (member.locked) refuse(255, '账号已被锁定，请联系客服')
  takeGuestCart(call, member)
  const spreaderKey: string = call.data.spreaderKey ?? ''
  const claims = Buffer.from(JSON.stringify({ member_mobile: member.memberMobile })).toString('base64url')
  // Like a JWT, the token has three parts joined by dots, with the encoded claims in the middle.
  const token = `${member.memberId}.${claims}.${call.world.newSn()}`
  member.tokens.push(token)
  const { memberId, memberName, memberNickName, memberAvatar, memberMobile, isVirtually } = member
  return {
    access_token: token,
    refresh_token: `refresh.${token}`,
    memberId,
    memberName,
    memberNickName,
    memberAvatar,
    memberMobile,
    isVirtually,
    vendorId: member.vendorId || '',
    ...(spreaderKey && { spreaderMsg: bind(call.world, member, Buffer.from(spreaderKey, 'base64').toString()) }),
  }
}

export const signOut = ({ world, data }: Call) => {
  // A refresh token is the access token with `refresh.` in front, so removing the prefix gives the
  // token to delete. The member's other tokens stay, and other phones remain signed in.
  const gone = ids(data.refresh_token).map((token) => token.replace('refresh.', ''))
  for (const member of world.members) member.tokens = member.tokens.filter((token) => !gone.includes(token))
}
