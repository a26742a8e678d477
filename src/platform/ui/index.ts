export { leaveField, useFocus } from './focus'
export { useBackCloses } from './layers'
export { actionSheet, announce, loading, modal, notice, question, shownNotice, shownToast, toast } from './shown'
export { default as UiHost } from './UiHost.vue'
