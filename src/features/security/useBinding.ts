import { computed, reactive, shallowRef, watchEffect } from 'vue'
import { changeMember, useWholeMember } from '@/features/account/memberRecord'
import { useSmsCode } from '@/features/login/useSmsCode'
import { usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { useStore } from '@/store'
import { isBlank, passes } from '@/utils/checks'
import { accepted, Refusal, reportFailure, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { NO_CODE, type Binding } from './bindings'

/** State of a response: another account has this number or email. For code requests: the identity check has expired. */
const SPECIAL = 267

export function useBinding(binding: Binding) {
  const page = usePage()
  const store = useStore()
  const member = useWholeMember()

  const form = reactive({ smsCodeOri: '', address: '', smsCode: '' })
  /** The identity check, until it is done. */
  const proof = shallowRef(binding.proof)
  const bound = computed(() => (binding.proof && store.userCenterData[binding.field]) || '')
  const isKnown = computed(() => member.record.data !== undefined)
  watchEffect(() => page.setTitle(proof.value?.title ?? binding.title))

  const code = useSmsCode(binding.askCode, {
    report(failure) {
      reportFailure(failure)
      if (failure instanceof Refusal && failure.code === SPECIAL) proof.value = binding.proof
    },
  })

  /** Whether a number or email is bound. If not, tells the member. Loads the member's record first if it is missing. */
  async function isBound({ missing }: NonNullable<Binding['proof']>) {
    if (!bound.value && !(await member.record.getOrLoad().catch(reportFailure))) return false
    return passes(!bound.value && missing)
  }

  async function getSmsCode() {
    if (proof.value) return (await isBound(proof.value)) && code.send(bound.value, 'old')
    return passes(binding.checkAddress(form.address)) && code.send(form.address, 'new')
  }

  /** Sends a request. If another account has the number or email, asks first; returns false if the member declines. */
  async function sendAsking(send: (isUnbound?: 1) => Promise<Answer>) {
    let answer = await send()
    while (answer?.state === SPECIAL) {
      if (page.closed || !(await modal({ title: '温馨提示', content: answer.msg }))) return false
      answer = await send(1)
    }
    toast((await accepted(answer)).msg)
    code.end()
    return true
  }

  const decline = () => page.leave(undefined, 200)

  async function prove(step: NonNullable<Binding['proof']>) {
    const { smsCodeOri } = form
    if (!(await isBound(step)) || !passes(isBlank(smsCodeOri) && NO_CODE)) return
    if (!(await sendAsking(() => step.send(bound.value, smsCodeOri)))) return decline()
    proof.value = undefined
  }

  async function bind() {
    const { address, smsCode } = form
    if (!passes(binding.check(address, smsCode))) return
    const saving = sendAsking((isUnbound) => binding.save(address, smsCode, isUnbound))
    const isSaved = await member.save(saving, (record) => record[binding.field] === address)
    if (isSaved === false) return decline()
    if (!isSaved) toast(`${binding.title}成功`)
    changeMember(binding.saved(address))
    return page.leave(undefined, binding.leaveMs)
  }

  const confirm = useSubmit(() => (proof.value ? prove(proof.value) : bind()))
  return { form, proof, bound, isKnown, left: code.left, getSmsCode, confirm }
}
