/*
 * Arranges the data of a depository account into titled blocks for display. Each block is a list
 * of facts built from labels and values, and a block that ends up empty is dropped, so the
 * individual parts need not care whether they have anything to show.
 */
import type { LcgAccount, Remittance } from '@/api/seller/seller/lcgAccount'
import { statusOf } from '@/features/seller/shared/userSts'
import { memberStorage } from '@/platform/storage'
import { factsOf } from '../facts'
import { isEnterpriseAccount } from './bodies'

export const REMITTANCE = memberStorage('REMITTANCE')

/** Payee details with the account that they belong to, so that a former account's payee is never shown. */
export type StoredRemittance = Remittance & Pick<LcgAccount, 'mbrCode'>

export function detailBlocks(lcg: LcgAccount, stored?: StoredRemittance) {
  const isEnterprise = isEnterpriseAccount(lcg)
  // Without an account number or with another mbrCode, the payee block stays empty and disappears
  // from the result.
  const remittance = stored?.account && stored.mbrCode === lcg.mbrCode ? stored : undefined
  // Each row is name, identity number and phone. The position gives the number in the label, so
  // the agent is 被授权人1. If the agent is missing, the other two are not shown either.
  const persons = [
    [lcg.agent, lcg.agentIdNo, lcg.agentMbl],
    [lcg.authorizer1Nm, lcg.authorizer1IdNum, lcg.authorizer1Mbl],
    [lcg.authorizer2Nm, lcg.authorizer2IdNum, lcg.authorizer2Mbl],
  ]
  // The keys are the titles, and Object.entries keeps their order, so moving a block here moves it
  // in the result.
  const blocks = {
    龙存管信息: factsOf(
      ['账号类型', isEnterprise ? '企业' : '个人'],
      ['存管系统编号', lcg.mbrCode],
      ['银行卡协议编号', lcg.payAgrNo],
    ),
    打款信息: remittance
      ? factsOf(
          ['收款方账号', remittance.account],
          ['收款方账号名称', remittance.accountName],
          ['打款认证金额', `${remittance.authAmt ?? ''}元`],
          ['收款方支行名称', remittance.bankBchName],
          ['收款方支付行号', remittance.bankBchNo],
          ['打款认证状态', Number(remittance.authSts) === 1 ? '未认证' : '已认证'],
        )
      : [],
    账户信息: factsOf(
      ['姓名', lcg.realNm || lcg.legalPerNm],
      ['身份证号码', lcg.idNo || lcg.legalPerIdNo],
      ['公司注册资金', lcg.busRegCapital && `${lcg.busRegCapital}万`, isEnterprise],
      ['营业范围', lcg.busScope, isEnterprise],
      ['开户行名称', lcg.bankNm],
      ['银行预留手机号', lcg.bankMbl],
    ),
    被授权人信息: persons.flatMap(([name, idNo, phone], at) =>
      lcg.agent && name
        ? factsOf(
            [`被授权人${at + 1}姓名`, name],
            [`被授权人${at + 1}证件号码`, idNo],
            [`被授权人${at + 1}手机号`, phone],
          )
        : [],
    ),
    其他: factsOf(
      ['用户状态', statusOf(lcg.userSts).text],
      ['电子协议签约', lcg.electrBackUrl, lcg.electrBackUrl],
      ['结果信息', lcg.rstMess],
    ),
  }
  // Gives pairs of title and facts.
  return Object.entries(blocks).filter(([, facts]) => facts.length)
}
