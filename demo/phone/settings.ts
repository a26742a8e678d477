import { offer } from './parts/shell'

offer('settings', { myBaseUrl: `${location.origin}/demo/web-page`, lcgUrl: `${location.origin}/demo/bank` })
