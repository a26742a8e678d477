/** Turns typed or pasted text into the text that the field keeps. */
export type Clean = (typed: string) => string

/** Converts full-width characters (１２) and the Chinese full stop, which Chinese keyboards type. */
export const narrow: Clean = (typed) => typed.normalize('NFKC').replace(/。/g, '.')
const noLeadingZeros = (text: string) => text.replace(/^0+(?=\d)/, '')

export const digits: Clean = (typed) => typed.replace(/\D/g, '')

/** Removes spaces and invisible direction marks. Pasted numbers may contain them anywhere. */
export const unspaced: Clean = (typed) => typed.replace(/[\s\u202a-\u202e]/g, '')

/** Cleans a phone or order number, or a part of one, for a search. Other texts, such as names, keep their spaces. */
export const plainNumber: Clean = (typed) => {
  const number = unspaced(typed).replace(/^\+86/, '')
  return /^\d+$/.test(number) ? number : typed
}

/** Removes the spaces and the country code 86 that phones add when they fill in a number. */
export const mobile: Clean = (typed) => digits(typed).replace(/^86(?=1\d{10}$)/, '')

export const whole: Clean = (typed) => noLeadingZeros(digits(typed))

/** Cleans a count in a promotion form: "0" becomes an empty field, and an emptied field becomes "0". */
export const count: Clean = (typed) => (typed ? digits(typed).replace(/^0+/, '') : '0')

/** Cuts off further decimals without rounding. */
export const decimal =
  (places: number): Clean =>
  (typed) => {
    const [before, after] = typed.replace(/[^\d.]/g, '').split('.')
    return after === undefined ? noLeadingZeros(before) : `${noLeadingZeros(before) || 0}.${after.slice(0, places)}`
  }

export const money = decimal(2)

export const notNegative: Clean = (typed) => (Number(typed) < 0 ? '' : typed)

export const atMost =
  (most: number, clean: Clean = whole): Clean =>
  (typed) =>
    Number(clean(typed)) > most ? String(most) : clean(typed)
