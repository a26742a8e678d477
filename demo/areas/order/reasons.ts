/** Reasons by type: 104 to cancel, 105 for a refund before delivery, 106 after delivery, 107 for a return. */
const texts: Record<number, string[]> = {
  104: ['不想买了', '信息填写错误，重新下单', '网店缺货', '忘记用墟券', '付款遇到问题', '其他原因'],
  105: ['不想要了', '拍错了', '一直没有发货', '与网店协商一致退款', '其他原因'],
  106: ['收到时有损坏', '少件漏发', '与描述不符', '质量问题', '其他原因'],
  107: ['七天无理由退货', '质量问题', '发错货', '与描述不符', '尺寸不合适', '其他原因'],
}

export const reasons = Object.entries(texts).flatMap(([type, contents]) =>
  contents.map((content, at) => ({ reasonId: Number(type) * 10 + at, type: Number(type), content })),
)
