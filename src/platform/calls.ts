import { service } from './shell'

interface Calls {
  callPhone(number: string): void
}

export const { callPhone } = service<Calls>('calls', {
  callPhone: (number) => location.assign(`tel:${number.replace(/[^\d+*#,]/g, '')}`),
})
