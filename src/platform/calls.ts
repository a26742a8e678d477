import { service } from './shell'

interface Calls {
  callPhone(number: string): void
}

/** Returns the first phone number in a shop's text, which may contain several. A "," is a pause while dialling. */
export const firstNumber = (written: string) =>
  (written.split(/[/、，；;]/).find((part) => /\d/.test(part)) ?? '').replace(/[^\d+*#,]/g, '')

const calls = service<Calls>('calls', { callPhone: (number) => location.assign(`tel:${number}`) })

export const callPhone = (written: string) => calls.callPhone(firstNumber(written))
