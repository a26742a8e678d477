/** Turns what was typed or pasted into what the field holds. */
export type Clean = (typed: string) => string

/** Chinese keyboards give wide figures and their own full stop. */
export const narrow: Clean = (typed) => typed.normalize('NFKC').replace(/。/g, '.')
const noLeadingZeros = (text: string) => text.replace(/^0+(?=\d)/, '')

export const digits: Clean = (typed) => typed.replace(/\D/g, '')

/** What is pasted brings blanks and marks of direction, also in the middle of a number. */
export const unspaced: Clean = (typed) => typed.replace(/[\s\u202a-\u202e]/g, '')

/** A pasted phone or order number that is looked for, part of one too; a name keeps its blanks. */
export const plainNumber: Clean = (typed) => {
  const number = unspaced(typed).replace(/^\+86/, '')
  return /^\d+$/.test(number) ? number : typed
}

/** Phones fill in mobile numbers with blanks and the country's code. */
export const mobile: Clean = (typed) => digits(typed).replace(/^86(?=1\d{10}$)/, '')

export const whole: Clean = (typed) => noLeadingZeros(digits(typed))

/** The count of the promotion forms: a lone 0 empties the field, and an emptied field shows 0. */
export const count: Clean = (typed) => (typed ? digits(typed).replace(/^0+/, '') : '0')

/** Further decimals are cut, not rounded. */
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
