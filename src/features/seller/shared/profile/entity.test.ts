import { expect, test } from 'vitest'
import type { ApplyDetail } from '@/api/seller/seller/apply'
import { storage } from '@/platform/storage'
import {
  documentsMessage,
  entityDraft,
  entityForm,
  entityPart,
  saveEntityDraft,
  setRegion,
  takeRecognised,
} from './entity'

const company: ApplyDetail = {
  enterType: 1,
  uniformSocialCreditCode: '91',
  businessLicenseImage: 'l',
  businessLicenseValidityStartTime: '2030-01-01',
  businessLicenseValidityEndTime: '2020-01-01',
  personCardUp: 'u',
  personCardUpPath: '/img/u',
  personCardDown: 'd',
  personCardValidityStartTime: '2020-01-01 00:00:00',
  personCardValidityEndTime: '2020-01-01',
  moreQualification2: 'm',
}

test.each<[ApplyDetail, string | undefined]>([
  [{}, undefined],
  [{ businessLicenseImage: '', personCardUp: '' }, '请上传营业执照'],
  [{ businessLicenseValidityEndTime: '' }, '请选择营业执照结束有效期'],
  [{ businessLicenseValidityEndTime: '', licenseValidityType: 2 }, undefined],
  [{ enterType: 2, businessLicenseImage: '', personCardDown: '' }, '请上传身份证图片'],
  [{ personCardValidityStartTime: '' }, '请选择身份证开始有效期'],
  [{ personCardValidityStartTime: '2030-01-01' }, '身份证有效期开始时间不能大于结束时间'],
  [{ personCardValidityEndTime: '', personCardValidityType: 2 }, undefined],
])('checking the documents of an application with %o returns "%s"', (more, message) =>
  expect(documentsMessage(entityForm({ ...company, ...more }))).toBe(message),
)

test('pictures are sent as `path`, not `url`; a person sends no company fields, but the form keeps them', () => {
  const form = entityForm({ ...company, villageCode: 'old' })
  expect(entityPart(form)).toMatchObject({
    enterType: '1',
    personCardUp: 'u',
    businessLicenseImage: 'l',
    moreQualification1: 'm',
  })
  form.model1.enterType.value = '0'
  setRegion(
    form,
    ['省', '市', '县'].map((name, at) => ({ name, code: `${at}` })),
  )
  const ofCompany = { businessLicenseImage: '', moreQualification1: '', uniformSocialCreditCode: '' }
  expect(entityPart(form)).toMatchObject(ofCompany)
  expect(form.model1.uniformSocialCreditCode).toBe('91')
  expect(entityPart(form)).toMatchObject({ areaInfo: '省市县', companyAreaCode: '2', villageCode: '' })
})

test('a long-term ID card has no end date; the name on it is only used for a company', () => {
  const form = entityForm({ ...company, enterType: 0 })
  takeRecognised(form, { face: { idNumber: '33', name: '陈' }, back: { start: '2019-03-01', end: '', longTerm: true } })
  expect(form.model1).toMatchObject({ personCardNumber: '33', legalRepresentativeName: '' })
  expect(form.model1).toMatchObject({ personCardValidityType: 2, personCardValidityEndTime: '' })
})

test('a new licence clears the old end date, which is then required unless the licence is long-term', () => {
  const form = entityForm(company)
  takeRecognised(form, { licence: { creditCode: '92', start: '2024-05-01' } })
  expect(documentsMessage(form)).toBe('请选择营业执照结束有效期')
  takeRecognised(form, { licence: { creditCode: '92', start: '2024-05-01', longTerm: true } })
  expect(documentsMessage(form)).toBeUndefined()
})

test('a saved draft is restored for the signed-in member, but ignored if its shape is wrong', () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  const form = entityForm(company)
  saveEntityDraft(form)
  expect(entityDraft()).toEqual(form)
  for (const wrong of [
    'text',
    null,
    {},
    { ...form, card1: null },
    { ...form, model1: { enterType: { value: '1' } } },
  ]) {
    storage.set('cacheRegisterFrm1', wrong)
    expect(entityDraft()).toBeUndefined()
  }
})
