/**
 * Builds the list of carriers from one text split at white space, so a name must not contain
 * spaces, and its position gives the `expressId`.
 */
const names = `邮政快递 乡镇专线 冷链速运 村邮站自取 青禾快递 山海速运 田垄物流 瓯江快运 松古同城 云岭快递 四季鲜冷链
  金穗物流 远帆速递 百村达 白鹭快递 通乡货运 春风速运 长亭快运 稻香物流 飞燕快递 青石板同城 南岭速递 北麓货运 渡口快运
  星桥快递 竹溪物流 晨露冷链 万家邮 平川大件 顺溪速运 红叶快递 供销配送(县域)`

export const carriers = names
  .split(/\s+/)
  .map((expressName, at) => ({ expressId: at + 1, expressName, isSupportFaceSheet: Number(at % 3 !== 1) }))
