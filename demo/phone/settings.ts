import { offer } from './parts/shell'

offer('settings', {
  myBaseUrl: `${location.origin}/demo/web-page`,
  complaintHotline: '0578-8012315',
  lcgUrl: `${location.origin}/demo/bank`,
})
