import { $diyNavTo } from '@/components/deco/links'
import { weiXinAppShare } from '@/utils/base'
import { $ellipsisWord, $filterInvalidGoods, $formatW, $getLoginClient, $getPartNumber } from '@/utils/common'
import { $formatChatTime, $isShowTime } from '@/utils/dates'
import { $back, $loginGoPage } from '@/utils/navigation'
import { request } from '@/utils/request'
import { headlinesStatEvent, ryxStatEvent } from '@/utils/stat'
import {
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
import { $selectImage } from './pictures'
import { $checkEmail, $checkIdentity, $checkMobile, $checkPwd, $checkSpace, $checkTel } from './validators'

/** Global helpers for pages outside this repository. Listed by name: `import *` would load another file at start. */
export const helpers = {
  $diyNavTo,
  $weiXinAppShare: weiXinAppShare,
  $ellipsisWord,
  $filterInvalidGoods,
  $formatW,
  $getLoginClient,
  $getPartNumber,
  $formatChatTime,
  $isShowTime,
  $back,
  $onBack: $back,
  $loginGoPage,
  $request: request,
  $headlinesStatEvent: headlinesStatEvent,
  $ryxStatEvent: ryxStatEvent,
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
  $selectImage,
  $checkEmail,
  $checkIdentity,
  $checkMobile,
  $checkPwd,
  $checkSpace,
  $checkTel,
}
