/*
 * Serves a prize draw: its terms, the member's points and remaining turns, the winners and the
 * member's records. The calls about the member read `standing`, while the list of winners needs
 * just `drawOf`. The draw itself is done by `doDraw`, which is used directly as the handler.
 */
import type * as calls from '@/api/promotion/front/draw'
import { doDraw, drawOf, NO_PRIZE, prizeType, standing } from '../../../areas/lottery/draws'
import { paged, whole, type Answers } from '../../../core'

const SHOWN_WINNERS = 30

export default {
  'GET v3/promotion/front/draw/detail': (call) => {
    const { drawId, drawType, name, startTime, endTime, ruleNum, ruleType, integralUse, price, prizes } =
      standing(call).draw
    // A `price` decides two things together: the description gets a sentence about the payment,
    // and `payType` is 3 and not 1.
    return {
      ...{ drawId, drawType, startTime, endTime, ruleNum, ruleType, integralUse },
      drawTypeValue: name,
      drawDescription: `${price ? `每次抽奖需在建行生活支付${price}元。` : ''}抽中的积分和墟券即时到账，墟券请在有效期内使用。`,
      payType: price ? 3 : 1,
      drawPrizeVOList: whole(
        call,
        prizes.map((prize) => ({ prizeId: prize.prizeId, prizeName: prize.prizeName, prizeType: prizeType(prize) })),
      ),
      losePrizeDescription: NO_PRIZE,
    }
  },
  'GET v3/promotion/front/draw/integral': (call) => {
    const { member, remainNum, paid } = standing(call)
    return { integral: member.integral, remainNum, paySn: paid?.paySn ?? '' }
  },
  'GET v3/promotion/front/draw/winList': (call) => {
    const { drawId } = drawOf(call)
    // Keeps the winning records before the cut, so up to 30 winners appear however many losing
    // draws lie between them.
    const wins = call.world.drawRecords.filter((one) => one.drawId === drawId && one.prize).slice(0, SHOWN_WINNERS)
    // Spreading the name splits it by code points, so a first character such as an emoji stays
    // whole: "Anna" becomes "A**".
    return whole(
      call,
      wins.map(({ recordId, memberName, prize }) => ({
        winId: recordId,
        memberNameHide: `${[...memberName][0]}**`,
        prizeName: prize!.prizeName,
      })),
    )
  },
  'POST v3/promotion/front/draw/doDraw': doDraw,
  'GET v3/promotion/front/draw/drawRecordList': (call) => {
    const { records } = standing(call)
    return paged(
      call,
      records.map(({ prize, recordTime }) => ({
        isPrize: prize ? 1 : 0,
        prizeType: prize && prizeType(prize),
        description: prize?.prizeName ?? NO_PRIZE,
        recordTime,
      })),
    )
  },
} satisfies Answers<typeof calls>
