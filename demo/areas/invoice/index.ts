/*
 * Registers the seeded invoice records and one page that opens without parameters.
 */
import { defineArea } from '../../area'
import { makeInvoices } from './seed'

export default defineArea({
  records: { invoices: makeInvoices },
  openings: {
    '/expackage/invoice/myInvoice': {},
  },
})
