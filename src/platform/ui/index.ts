export { leaveField, useFocus } from './focus'
export { isVeiled, restTaps, useBackCloses } from './layers'
export {
  actionSheet,
  announce,
  loading,
  modal,
  notice,
  question,
  refuseQuestions,
  shownNotice,
  shownToast,
  toast,
  type ModalOptions,
} from './shown'
export { default as UiHost } from './UiHost.vue'
