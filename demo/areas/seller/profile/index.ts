/*
 * Registers the seller's profile pages with the demonstration: their records, the states they can
 * be put into, how each page is opened and the hooks that play the platform's part. States and
 * hooks use the same submit and decide functions, so a prepared state equals one reached by hand.
 * Three shops are used: the personal one by default, one for the company pages and one with QR
 * codes. The openings sign in as the owner of the latter two by mobile number.
 */
import { defineArea, type Opening } from '../../../area'
import { refuse, sameId, type Ask } from '../../../core'
import type { World } from '../../../world'
import { storeOf } from '../../goods/find'
import { ownerMobile } from '../../shop/seed'
import { profileOf } from '../settlement/profile'
import { decideCategories, decideChange, shopProfile, submitChange } from './changes'
import { POSTERS, servePoster } from './posters'
import { payRenewal } from './renewals'
import { COMPANY, makeCateApplications, makeRenewals, makeShopCodes, PERSONAL, REASONS, WITH_CODES } from './seed'

const seller: Opening = { side: 'seller' }
/**
 * Built on the plain seller opening, with another owner signed in. The mobile number is also
 * passed on as the old number to the page for changing it.
 */
const company: Opening = { ...seller, as: ownerMobile(COMPANY) }
const withCodes: Opening = { ...seller, as: ownerMobile(WITH_CODES) }

/**
 * The hooks act on the personal shop if no storeId is given, and refuse an unknown one.
 */
const named = ({ world, data }: Ask) => storeOf(world, data.storeId ?? PERSONAL) ?? refuse(255, '网店不存在')
/**
 * The shop must have at least one category, since the openings read its fields without a check.
 */
const firstCategory = (world: World) => world.storeCategories.find(({ storeId }) => storeId === PERSONAL)!

/**
 * Returns a function that brings the personal shop's profile into the wanted audit step. Step 1
 * stops after the submission, and the others also decide on it.
 */
const changedTo = (step: 1 | 3 | 4) => (world: World) => {
  const store = storeOf(world, PERSONAL)!
  // Clears the list first, because submitChange refuses a shop whose earlier change is still
  // waiting. This removes the changes of other shops too.
  world.profileChanges = []
  // Sends the shop's present profile with only the address replaced, so the checks see complete
  // data and just one field differs.
  submitChange(world, store, { ...profileOf(world, store), companyAddress: '古市镇红旗村水口18号' })
  if (step !== 1) decideChange(world, store, step, REASONS)
}

export default defineArea({
  records: { profileChanges: () => [], renewals: makeRenewals, shopCodes: makeShopCodes, shopSwitches: () => ({}) },
  adds: { cateApplications: makeCateApplications },
  serves: { [POSTERS]: servePoster },
  states: {
    'profile-waiting': { about: 'A change of the demonstration shop’s profile waits for its audit', run: changedTo(1) },
    'profile-refused': { about: 'A change of the demonstration shop’s profile was refused', run: changedTo(3) },
    'profile-passed': { about: 'A change of the demonstration shop’s profile was approved', run: changedTo(4) },
    'long-shop-name': {
      about: 'The demonstration shop has a name of more than ten characters',
      // The name has 14 characters. The void discards the value of the assignment, so the function
      // returns nothing.
      run: (world) => void (storeOf(world, PERSONAL)!.storeName = '松阳秋月手作竹编山货直供小铺'),
    },
  },
  openings: {
    '/seller_shops/info/index': company,
    '/seller_shops/info/auditDetail': { ...seller, state: 'profile-refused' },
    '/seller_shops/info/edit': { ...company, query: 'is_update=true' },
    '/seller_shops/info/edit2': {
      ...company,
      query: 'is_update=1',
      // The edit page expects data that an earlier page has stored: the full view with fee and
      // audit result, and the bare profile. Both have to come from the same shop.
      stored(world) {
        const store = storeOf(world, COMPANY)!
        return {
          saveRegisterSellerInfo: shopProfile({ world, seller: () => store }),
          storeInfo: profileOf(world, store),
        }
      },
    },
    '/seller_shops/info/change-phone-number': { ...company, query: `oldMobile=${company.as}&storeId=${COMPANY}` },
    '/seller_shops/operate/index': seller,
    '/seller_shops/operate/detail': { ...seller, query: 'id=7004' },
    '/seller_shops/renew/index': seller,
    '/seller_shops/renew/application': seller,
    '/seller_shops/category/index': seller,
    '/seller_shops/category/two': {
      ...seller,
      // A function, because the id and name of the category are known only once the world exists.
      query: (world) =>
        `parentInnerLabelId=${firstCategory(world).innerLabelId}&innerLabelName=${firstCategory(world).innerLabelName}`,
    },
    '/seller_shops/category/add': { ...seller, query: 'parentInnerLabelId=0' },
    '/seller_shops/category/edit': {
      ...seller,
      // Supplies the values of the category itself along with a caption that contains its name.
      query(world) {
        const { innerLabelId, innerLabelName: name } = firstCategory(world)
        return `innerLabelId=${innerLabelId}&innerLabelName=${name}&isShow=true&innerLabelSort=1&caption=${name}-编辑一级分类`
      },
    },
    '/seller_shops/set/index': seller,
    '/seller_shops/set/message': seller,
    '/seller_shops/set/info': seller,
    '/seller_shops/set/password': seller,
    '/seller_shops/index/test_left': seller,
    '/seller_shops/protocol/index': seller,
    '/seller_shops/protocol/details': { ...seller, query: 'agreementCode=register_agreement' },
    '/seller_qr_code/index': withCodes,
    '/seller_qr_code/details': { ...withCodes, query: `src=${encodeURIComponent(`/${POSTERS}1.png`)}` },
  },
  hooks: {
    'profile-audit': {
      about:
        'The platform decides on a shop’s changed profile: "passed", "refused", or "2" (approved, but the app shows no result)',
      fields: { storeId: String(PERSONAL), result: 'passed' },
      run(call) {
        const result = String(call.data.result)
        // Any result other than "refused" and "2" approves with step 4. The reasons are passed in
        // each case but are stored only for a refusal.
        decideChange(call.world, named(call), result === 'refused' ? 3 : result === '2' ? 2 : 4, REASONS)
      },
    },
    'category-audit': {
      about:
        'The platform decides on an application for categories: "passed" or "refused". Without a bindMark, on the newest',
      fields: { storeId: String(PERSONAL), bindMark: '', result: 'passed' },
      run(call) {
        // The reason itself carries the decision: decideCategories approves when it is undefined.
        const reason = call.data.result === 'refused' ? '所选类目与店铺经营范围不符，请调整后重新申请' : undefined
        decideCategories(call.world, named(call), call.data.bindMark, reason)
      },
    },
    'renew-paid': {
      about: 'A shop’s renewal is paid. Without a renewId, the newest unpaid one',
      fields: { storeId: String(PERSONAL), renewId: '' },
      // Unlike the audits, the renewal is looked up here and handed over, so payRenewal receives
      // one that is unpaid and belongs to the shop.
      run(call) {
        const { world, data } = call
        const store = named(call)
        // An empty renewId matches any unpaid renewal of the shop, and the first in the list is
        // taken. A given one has to match as well, so a paid renewal or another shop's is not
        // found.
        const pending = world.renewals.find(
          (one) => one.storeId === store.storeId && !one.paid && (!data.renewId || sameId(one.renewId, data.renewId)),
        )
        payRenewal(world, store, pending ?? refuse(255, '没有待付款的续签'))
      },
    },
  },
})
