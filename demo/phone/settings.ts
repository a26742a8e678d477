import { VOTE_SIGN_KEY } from '../areas/vote/key'
import { offer } from './parts/shell'

offer('settings', {
  // Address for sellers' calls; buyers' calls go to `apiUrl`. Calls at the wrong address get the status 404.
  storeApiUrl: `${location.origin}/shop/`,
  myBaseUrl: `${location.origin}/demo/member-base`,
  voteSignKey: VOTE_SIGN_KEY,
  houseUrl: `${location.origin}/demo/web-page`,
  productionUrl: `${location.origin}/`,
  complaintHotline: '0578-8012315',
  fairMiniAppId: 'wx-fair-7101',
  lcgUrl: `${location.origin}/demo/bank`,
})
