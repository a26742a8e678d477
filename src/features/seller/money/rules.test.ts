/*
 * Tests the pure rules behind the seller's money pages: withdrawal fees, the depository account
 * and the confirmation of bills. The cases call the rule functions directly with small records, so
 * no page or request is involved. Many are tables in which one input changes from row to row, and
 * the expected values show which input takes precedence.
 */
import { describe, expect, test } from 'vitest'
import { promptOf } from '@/features/seller/shared/userSts'
import { accountsMessage, auditStage } from './accounts/rules'
import { countTime, passesDepository } from './bills/rules'
import { editBody, editMessage, editOptions, holdsMoney, registrationBody } from './depository/bodies'
import { detailBlocks } from './depository/detail'
import { feeLines, offersWithdrawal, settledAmount } from './flows/rules'

describe('a withdrawal', () => {
  const settings = {
    feeRate: 0.6,
    minWithdrawFee: 1,
    withdrawBankKuaInner: 5,
    withdrawBankKuaUp: 20,
    canWithdrawAmount: 100,
  }

  // The first row shows the minimum fee: the payout stays at zero instead of falling to minus one
  // yuan. The two rows around one million differ by a cent, which raises the bank charge from 5 to
  // 20: 1000000.01 − 6000 − 20 = 993980.01. In the last row `isKua` is null, so nothing is
  // calculated.
  test.each([
    ['0', 0, '1.00元（费率：0.6%）', '0.00'],
    ['202.5', 0, '1.22元（费率：0.6%）', '201.28'],
    ['1000000', 1, '6000.00元（费率：0.6%）+ 跨行提现5.00元', '993995.00'],
    ['1000000.01', 1, '6000.00元（费率：0.6%）+ 跨行提现20.00元', '993980.01'],
    ['', 1, '0.00元（费率：0.6%）', '0.00'],
    ['50', null, '0.00元（费率：0.6%）', '0.00'],
  ])('of %j yuan (to another bank: %j) has the fee "%s" and pays out %s', (amount, isKua, fee, received) =>
    expect(feeLines(amount, { ...settings, isKua })).toEqual([`服务费：${fee}`, `到账金额：${received}元`]),
  )

  // An amount over the limit keeps its text beside the message, whereas a malformed one is
  // emptied.
  test.each([
    ['1.239', '1.23', ''],
    ['1e3', '', '请输入提现金额'],
    ['100.01', '100.01', '剩余可提现金额不足'],
  ])('typed as %j is corrected to "%s" with the message "%s"', (typed, text, error) =>
    expect(settledAmount(typed, settings)).toEqual({ text, error }),
  )

  // The four values are checked in order with `isEnable` fixed at 1, so `isLcg` alone decides the
  // result.
  test('is not offered if isLcg is 0, "0" or empty', () =>
    expect([0, '0', '', 1].map((isLcg) => offersWithdrawal({ isEnable: 1, isLcg }))).toEqual([
      false,
      false,
      false,
      true,
    ]))
})

describe('the depository account', () => {
  const shop = {
    enterType: 1,
    companyName: '茶业公司',
    legalRepresentativeName: '陈秋月',
    personCardValidityEndTime: '2036-10-08',
  }
  const picture = { url: '/u', path: 'p', fieldId: 'F' }
  const card = { bankName: '建行', account: '62', bankMbl: '138', isAcFlg: 2 }
  // Picks from the real options without a balance. A code that is not offered for this `psCrpFlg`
  // drops out silently, so check the codes when adding a row.
  const chosen = (psCrpFlg: number, ...codes: string[]) =>
    editOptions({ psCrpFlg }, false).filter(({ value }) => codes.includes(value))

  // The ids are matched by position, with the paper first. Type 2 ignores the chosen `accType` of
  // '1' and sends the number 2. The date loses its hyphens, from 2036-10-08 to 20361008.
  test.each([
    ['0', { platRoleID: '003', idFrontPic: 'front', idBackPic: 'back' }],
    ['1', { platRoleID: '002', accType: '1', accountNm: '陈秋月', agentIdEdt: '20361008' }],
    ['2', { platRoleID: '100', accType: 2, accountNm: '茶业公司', bussLicenseID: 'licence' }],
  ])('is opened as type %s with the fields %j', (type, fields) =>
    expect(registrationBody(shop, { type, accType: '1' }, ['paper', 'front', 'back', 'licence'])).toMatchObject({
      contPic1: 'paper',
      ...fields,
    }),
  )

  // Card and picture are supplied in each row, so the expected values prove what is held back.
  // Code 08 sends an empty account, 11 the account's own number, and 27 the card's number with the
  // picture. For a company the picture goes into `certPic`, and only once 23 is chosen too.
  test.each([
    [0, ['08'], ['', undefined, undefined]],
    [0, ['11'], ['own', undefined, undefined]],
    [0, ['27'], ['62', 'F', undefined]],
    [1, ['14'], [undefined, undefined, undefined]],
    [1, ['14', '23'], [undefined, undefined, 'F']],
  ])(
    'with `psCrpFlg` %i (1: company) and the edit options %j sends only the card and picture that these need',
    (psCrpFlg, codes, sent) => {
      const body = editBody(
        shop,
        { psCrpFlg, account: 'own' },
        { chosen: chosen(psCrpFlg, ...codes), card, picture },
        [],
      )
      expect([body.account, body.changeAccFile, body.certPic]).toEqual(sent)
    },
  )

  // The second call adds the card, which moves the message on to the proof.
  test('asks for the card before the proof when both are missing', () => {
    expect(editMessage({ chosen: chosen(0, '27') })).toBe('请选择银行卡')
    expect(editMessage({ chosen: chosen(0, '27'), card })).toBe('请上传副卡强制变更为主卡更新证明')
  })

  // The amount is 1 in both calls and only the type differs: 01 leaves five options, 04 all seven.
  test('offers fewer edit options while it has a balance, but a balance of type 04 does not count', () => {
    const offered = (amtType: string) => editOptions({}, holdsMoney([{ amtType, amt: 1 }])).length
    expect([offered('01'), offered('04')]).toEqual([5, 7])
  })

  // The stored remittance counts only if its `mbrCode` equals the account's: A matches, B does
  // not. `authorizer1Nm` is filled in, yet adds no block of its own. The exact list for B also
  // fixes the order of the blocks.
  test('shows no payee of a former account, and no authorised persons if there is no agent', () => {
    const titles = (mbrCode: string) =>
      detailBlocks({ mbrCode: 'A', authorizer1Nm: '叶' }, { mbrCode, account: '33' }).map(([title]) => title)
    expect(titles('A')).toContain('打款信息')
    expect(titles('B')).toEqual(['龙存管信息', '账户信息', '其他'])
  })
})

describe('a bill', () => {
  // Prompt and permission are separate results: an empty status and status 5 both show `register`,
  // but only the empty one may go on. With status 0, `popState` decides, and leaving it out acts
  // like 0.
  test.each([
    ['3', 0, 'review', true],
    ['', 0, 'register', true],
    ['5', 0, 'register', false],
    ['0', 1, 'approval', false],
    ['0', 0, undefined, true],
    ['0', undefined, undefined, true],
  ])(
    'with userSts %j and popState %j shows the prompt %j and may be confirmed: %j',
    (userSts, popState, prompt, goesOn) =>
      expect([promptOf({ userSts, popState }), passesDepository({ userSts, popState })]).toEqual([prompt, goesOn]),
  )

  // Both times come from the bill, so the result does not depend on the clock of the machine: five
  // seconds apart gives 5000. State 1 finds no end time in the same bill.
  test('counts down by the server’s time, and not at all without an end time', () => {
    const bill = { systemNowTime: '2020-01-01 10:00:00', billConfirmCountdownTime: '2020-01-01 10:00:05' }
    expect([10, 1].map((state) => countTime({ ...bill, state }))).toEqual([5000, undefined])
  })

  // A complete account. The tests below blank one field at a time, so each error has a single
  // cause.
  const whole = {
    accountType: 1,
    bankAccountName: '陈',
    bankAccountNumber: '62',
    bankBranch: '建行',
    districtCode: 'CN1',
  }

  // Only the district of the second account changes. Emptying it leads back to step 0 and unlocks
  // the form.
  test('opens the account form again if the audit has passed but an account is incomplete', () => {
    const stage = (districtCode: string) =>
      auditStage({
        accountAuditVOS: [
          { ...whole, isDefault: 1, state: 2 },
          { ...whole, isDefault: 0, districtCode },
        ],
      })
    expect([stage('CN2'), stage('')]).toMatchObject([
      { step: 2, locked: true },
      { step: 0, locked: false },
    ])
  })

  // The first account lacks a name and the second a district. The message is about the second,
  // although a complete third one follows.
  test('if several bank accounts of the shop have errors, the message is about the last one', () =>
    expect(accountsMessage([{ ...whole, bankAccountName: '' }, { ...whole, districtCode: '' }, whole])).toBe(
      '请选择开户银行地址',
    ))
})
