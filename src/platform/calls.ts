import { service } from './shell'

interface Calls {
  callPhone(number: string): void
}

/** Shops write several numbers into one field, and words before them. A plain "," is a pause in dialling. */
const firstOf = (numbers: string) => numbers.split(/[/、，；;]/).find((part) => /\d/.test(part)) ?? ''

const calls = service<Calls>('calls', { callPhone: (number) => location.assign(`tel:${number}`) })

export const callPhone = (written: string) => calls.callPhone(firstOf(written).replace(/[^\d+*#,]/g, ''))
