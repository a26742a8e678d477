import { VOTE_SIGN_KEY } from '../areas/vote/key'
import { offer } from './parts/shell'

offer('settings', {
  // Address for sellers' calls. Calls at the wrong one of the two addresses get the status 404.
  storeApiUrl: `${location.origin}/shop/`,
  myBaseUrl: `${location.origin}/demo/member-base`,
  voteSignKey: VOTE_SIGN_KEY,
  houseUrl: `${location.origin}/demo/web-page`,
  productionUrl: `${location.origin}/`,
  complaintHotline: '0578-8012315',
  fairMiniAppId: 'wx-fair-7101',
  lcgUrl: `${location.origin}/demo/bank`,
})
