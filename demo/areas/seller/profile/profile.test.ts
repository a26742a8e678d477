/*
 * Checks the shop profile end to end against a fresh world in each test, so the tests do not
 * affect one another. The first test sends the app's own form data through submission and
 * approval. The others cover applications for categories and renewals.
 */
import { expect, test } from 'vitest'
import { cateTree } from '@/components/cates/tree'
import { changeForm, changeMessage, profileChange } from '@/features/seller/profile/change'
import { supportOf } from '@/features/seller/profile/viewer'
import { entityForm, entityPart } from '@/features/seller/shared/profile/entity'
import { makeWorld } from '../../../market'
import { storeOf } from '../../goods/find'
import { categoryTree } from '../settlement/lists'
import { decideCategories, decideChange, shopProfile, submitChange } from './changes'
import { expiryOf, payRenewal, renew, yearsAfter } from './renewals'

/**
 * Copies data the way a response or request would carry it. Undefined fields disappear, so the
 * form sees what the app would receive.
 */
const overTheWire = <Data>(data: Data): Data => JSON.parse(JSON.stringify(data))

/**
 * The read function builds the profile anew on each call, so a test can compare the state before
 * and after a change.
 */
function shop(storeId: number) {
  const world = makeWorld('')
  const store = storeOf(world, storeId)!
  return { world, store, read: () => overTheWire(shopProfile({ world, seller: () => store })) }
}

test.each([113, 102, 111, 112, 114])('submitting shop %i’s profile without edits changes nothing', (storeId) => {
  const { world, store, read } = shop(storeId)
  // The audit remark is set aside because the approval changes it.
  const { storeAuditRemark: _, applyId: _none, ...before } = read()
  const form = changeForm(before)
  const tree = cateTree(categoryTree(world), before.storeGoodsCateVOList ?? [])
  const sent = overTheWire(profileChange(form, tree, entityPart(entityForm(before)), supportOf(before)))
  expect(changeMessage(form)).toBeUndefined()
  submitChange(world, store, sent)
  // The first submission is still waiting, so a second must be refused. Step 4 then approves it
  // and copies it into the shop.
  expect(() => submitChange(world, store, sent)).toThrow()
  decideChange(world, store, 4, [])

  // The form sends the category paths in another order.
  const sorted = ({
    goodsCategoryIds,
    storeGoodsCateVOList,
    ...rest
  }: typeof before & { goodsCategoryIds?: string }) => ({
    ...rest,
    paths: goodsCategoryIds?.split(',').sort(),
    names: storeGoodsCateVOList?.map(({ goodsCateName }) => goodsCateName).sort(),
  })
  expect(sorted(read())).toMatchObject(sorted(before))
})

test('an application for categories adds them to the shop only if it is approved', () => {
  const { world, store, read } = shop(113)
  const count = () => read().storeGoodsCateVOList!.length
  const before = count()
  // The refusal settles one application, so the next call decides on another. The shop needs two
  // waiting ones, and the approved one brings two categories.
  decideCategories(world, store, undefined, '不行')
  expect(count()).toBe(before)
  decideCategories(world, store, undefined)
  expect(count()).toBe(before + 2)
})

test('a renewal extends the shop’s term when it is paid, and a free renewal immediately', () => {
  const { world, store } = shop(102)
  const end = expiryOf(world, store)
  const pending = renew(world, store, 1, 2)
  // Asking again for the same renewal returns the pending object itself instead of adding another,
  // and the term stays unchanged until payment.
  expect(renew(world, store, 1, 2)).toBe(pending)
  expect(expiryOf(world, store)).toBe(end)
  payRenewal(world, store, pending)
  // This renewal is free and takes effect without a payment. Together with the two paid years, the
  // term grows by 2 + 1 = 3 years.
  renew(world, store, 3, 1)
  expect(expiryOf(world, store)).toBe(yearsAfter(end, 3))
})
