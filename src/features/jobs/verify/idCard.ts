/*
 * Turns the answer of an ID card recognition into values for the verification form. `withCard`
 * unwraps the answer, `findCard` looks for the nested object that holds the card, and the age and
 * gender are worked out from the number where possible. Fields that were not recognised keep the
 * person's present values.
 */
import { parsed } from '../shared/texts'
import { isValidAge, type VerifyForm } from './form'

/**
 * Keys are in lower case because `findCard` lowers them before comparing. `pick` prefers the
 * earlier names.
 */
const NAME = ['name', 'realname', '姓名']
const NUMBER = ['idnumber', 'idcardnumber', 'idcardno', 'idno', 'certno']
const LIKELY = ['face', 'faceresult', 'front', 'frontresult', 'data', 'result']

type Entries = [key: string, value: unknown][]

/**
 * Searches depth first and returns the entries of the first object with both a name key and a
 * number key, whatever their values. The depth limit ends the search in deeply nested answers.
 */
function findCard(value: unknown, depth = 0): Entries | undefined {
  if (!value || typeof value !== 'object' || depth > 6) return undefined
  const entries: Entries = Object.entries(value).map(([key, inner]) => [key.toLowerCase(), inner])
  const among = (keys: string[]) => entries.find(([key]) => keys.includes(key))
  if (among(NAME) && among(NUMBER)) return entries
  // A likely key is searched before its siblings, so its card wins if there are several.
  const likely = among(LIKELY)
  for (const [, inner] of likely ? [likely, ...entries.filter((entry) => entry !== likely)] : entries) {
    const card = findCard(inner, depth + 1)
    if (card) return card
  }
}

/**
 * Accepts `19880615` as well as dates with separators, such as `1988-6-15`. Returns 0 for an
 * unreadable date, which `withCard` then passes to `isValidAge`.
 */
function ageOn(today: Date, birth: string) {
  const parts = /^(\d{4})(\d\d)(\d\d)$/.exec(birth) ?? /(\d{4})\D{1,3}(\d{1,2})\D{1,3}(\d{1,2})/.exec(birth)
  const [year, month, day] = parts?.slice(1).map(Number) ?? []
  if (!year || !month || !day) return 0
  // Compares month and day as one number. For a birth on 15 June, 14 June gives 614 < 615, so one
  // year is taken off.
  const isAhead = (today.getMonth() + 1) * 100 + today.getDate() < month * 100 + day
  return today.getFullYear() - year - Number(isAhead)
}

type Person = Pick<VerifyForm, 'realName' | 'idCardNo' | 'age' | 'gender'>

/** Fills a person with recognised ID card data. Returns undefined if neither name nor number was recognised. */
export function withCard(person: Person, answer: unknown, today = new Date()): Person | undefined {
  // The response may be JSON text that was encoded several times.
  for (let round = 0; round < 4; round++) answer = parsed(answer)
  const card = findCard(answer) ?? []
  // Skips null values, so a later key can still supply the text. The result is '' if no key has a
  // value.
  const pick = (keys: string[]) =>
    String(keys.map((wanted) => card.find(([key]) => key === wanted)?.[1]).find((value) => value != null) ?? '').trim()
  const [name, number, sex] = [pick(NAME), pick(NUMBER).toUpperCase(), pick(['sex', 'gender'])]
  if (!name && !number) return undefined

  const idCardNo = number || person.idCardNo
  // For `332528198806150028`, `birth` is `19880615` and `order` is `2`. An even order digit gives
  // gender '2', an odd one '1'. Other formats leave both undefined, so the card's own birth date
  // and sex are used.
  const [, birth, order] = /^\d{6}(\d{8})\d\d(\d)[\dX]$/i.exec(idCardNo.trim()) ?? []
  const age = ageOn(today, birth ?? pick(['birthdate', 'birthday', 'birth']))
  // Female is tested first because `female` also contains `male`.
  const bySex = /女|female/i.test(sex) ? '2' : /男|male/i.test(sex) ? '1' : ''
  // A gender that is already set stays, whereas a recognised name, number and valid age replace
  // the present ones.
  return {
    realName: name || person.realName,
    idCardNo,
    age: isValidAge(age) ? String(age) : person.age,
    gender: person.gender || (order ? String(2 - (Number(order) % 2)) : bySex),
  }
}
