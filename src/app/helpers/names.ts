/** The helpers that every page reaches by these names. */
export { $diyNavTo } from '@/components/deco/links'
export { weiXinAppShare as $weiXinAppShare } from '@/utils/base'
export { $ellipsisWord, $filterInvalidGoods, $formatW, $getLoginClient, $getPartNumber } from '@/utils/common'
export { $formatChatTime, $isShowTime } from '@/utils/dates'
export { $back, $back as $onBack, $loginGoPage } from '@/utils/navigation'
export { request as $request } from '@/utils/request'
export { headlinesStatEvent as $headlinesStatEvent, ryxStatEvent as $ryxStatEvent } from '@/utils/stat'
export {
  $abortPromise,
  $api,
  $checkPaginationHasMore,
  $clearAllCookie,
  $createPromiseWithAbort,
  $formatPercent,
  $frequentyleClick,
  $getNowTime,
  $getQueryVariable,
  $isWeiXinBrower,
  $L,
  $replaceConByPosition,
  $ryxCommonTip,
  $setCookie,
  $setPointIsCookie,
  $setStoreIsCookie,
  $weiXinBrowerPay,
  $weiXinBrowerShare,
  $WXBrowserShareThen,
} from './common'
export { $selectImage } from './pictures'
export { $checkEmail, $checkIdentity, $checkMobile, $checkPwd, $checkSpace, $checkTel } from './validators'
