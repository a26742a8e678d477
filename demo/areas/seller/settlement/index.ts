/*
 * Wires the application for a shop into the demo: its records, an applicant account, states for
 * each step, page openings and a hook for the audit. The states put the applicant at a step
 * directly, while the hook decides on an application that is waiting. Once approved, the
 * application moves on when its fee is settled, as the payment event then opens the shop.
 */
import { defineArea, type Opening } from '../../../area'
import { refuse } from '../../../core'
import { memberByMobile } from '../../login/signIn'
import { applicationOf, audit, FEE, openShop } from './applications'
import { APPLICANT, applicantAt, makeApplicant, makePlanned, manyCategories, REASONS, WEEKLY_WALLETS } from './seed'

/**
 * Shared by the registration pages, which open as the applicant on the seller side.
 */
const applicant: Opening = { as: APPLICANT, side: 'seller' }

export default defineArea({
  records: {
    storeApplications: () => [],
    storeProfiles: () => [],
    cateApplications: () => [],
    plannedCategories: makePlanned,
  },
  adds: { members: makeApplicant },
  accounts: [
    { mobile: APPLICANT, about: 'Wants to open a shop. The states "apply-…" choose the step of the application' },
  ],
  on: {
    'payment-settled'(world, { purpose, paySn }) {
      // Payments for other purposes give false here and are ignored. The paySn was stored by
      // audit, so it identifies one approved application.
      const application = purpose === FEE && world.storeApplications.find((one) => one.paySn === paySn)
      if (application) openShop(world, application)
    },
  },
  states: {
    'apply-submitted': { about: 'The application for a shop waits for its audit', run: applicantAt(1) },
    'apply-approved': { about: 'The application for a shop is approved, and the fee is due', run: applicantAt(2) },
    'apply-approved-free': {
      about: 'The application for a shop is approved, and there is no fee',
      run: applicantAt(2, { storeGradeId: 3 }),
    },
    'apply-refused': { about: 'The application for a shop is refused', run: applicantAt(3) },
    'apply-refused-weekly': {
      about: 'The refused application asks for weekly payouts to Alipay and WeChat',
      run: applicantAt(3, WEEKLY_WALLETS),
    },
    'apply-refused-union': {
      about: 'The refused application is for a union shop (对口帮扶馆, type 3)',
      run: applicantAt(3, { webStoreType: 3 }),
    },
    'apply-refused-village': {
      about:
        'The refused application is from a village (enterType 2) and does not say when the shop is paid (billPattern 0)',
      run: applicantAt(3, { enterType: '2', billPattern: 0 }),
    },
    'apply-settled': { about: 'The applicant’s shop is open', run: applicantAt(4) },
    'many-categories': {
      about: 'Shops can apply for 3,000 more categories',
      // The void drops the new length that push returns.
      run: (world) => void world.plannedCategories.push(...manyCategories()),
    },
  },
  openings: {
    '/seller_register/operate/index/transit': { leadsTo: '/seller_pages/index/index' },
    '/seller_register/operate/index/registerSucess': {
      ...applicant,
      // The page gets the applicant's mobile number from stored data.
      stored: () => ({ userCenterData: { memberMobile: APPLICANT } }),
    },
    '/seller_register/operate/index/readAgreement': applicant,
    '/seller_register/operate/index/companySettled': applicant,
    '/seller_register/operate/index/index': { ...applicant, query: 'is_update=0&enterType=0' },
    '/seller_register/operate/index/support': applicant,
    '/seller_register/operate/index/registerResult': { ...applicant, state: 'apply-approved' },
  },
  hooks: {
    audit: {
      about: 'The platform decides on a member’s application for a shop: result "passed" or "refused"',
      fields: { mobile: APPLICANT, result: 'passed' },
      // Without a mobile number the demo applicant is used. Any result other than "refused"
      // approves. An application that is already decided is refused by audit.
      run({ world, data }) {
        const member = memberByMobile(world, data.mobile ?? APPLICANT) ?? refuse(255, '没有这个会员')
        const application = applicationOf(world, member) ?? refuse(255, '没有入驻申请')
        audit(world, application, data.result === 'refused' ? REASONS : [])
        // audit changes the application in place, so this returns the new step and, after an
        // approval, the paySn of the fee.
        return application
      },
    },
  },
})
