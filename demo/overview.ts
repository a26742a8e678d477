/*
 * Builds one HTML page from what the areas declare, with rows for accounts, pages, hooks, knobs
 * and starting states. Small functions each turn one declaration into a row, and `overview` puts
 * the rows into sections. The script in the page connects the rows to cookies and to the `/demo/`
 * addresses through their `data-knob` and `data-hook` attributes, so markup and script must change
 * together.
 */
import { escaped } from './core'
import type { Area, Hook, Opening } from './area'
import { PASSWORD, PAY_PASSWORD } from './areas/account/seed'
import { memberByMobile, SMS_CODE } from './areas/login/signIn'
import { areas, knobs, makeWorld, states } from './market'

/* The page at `/demo/`, generated from the declarations of all areas. */

const serverKnobs: Area['knobs'] = {
  world: { about: 'Name of a separate market, with its own data' },
  delay: { about: 'Milliseconds before each response. "everyday": 0 to 400, fixed for each path' },
  fail: { about: 'Every n-th response fails. In turn: state 500, cut off, not JSON' },
  count: { about: 'Length of every list. 0 shows empty lists' },
  hollow: { about: 'Every call succeeds with data: null and does nothing', choices: ['1'] },
  nulls: { about: 'Empty lists are sent as null', choices: ['1'] },
  captcha: { about: 'Captchas accept any solution, even a wrong one', choices: ['any'] },
}

/**
 * Accepts arrays and Maps alike. A Map yields `[name, value]` pairs, which is why the row
 * functions take a pair. Joining with an empty text avoids the commas an array would bring into
 * the page.
 */
const each = <Item>(items: Iterable<Item>, draw: (item: Item) => string) => [...items].map(draw).join('')
/**
 * Escapes both texts itself, so callers pass them plain; escaping them beforehand would show
 * entities on the page.
 */
const told = (name: string, about: string) => `<span><b>${escaped(name)}</b><small>${escaped(about)}</small></span>`

function accountRows() {
  // A fresh world without starting states. The rows therefore show members as seeded, not as
  // changed in a running market.
  const world = makeWorld()
  const accounts = areas.flatMap((area) => area.accounts ?? [])
  return each(accounts, ({ mobile, about }) => {
    const member = memberByMobile(world, mobile)
    const link = (text: string, more = '') => `<a class="go" href="/demo/enter?mobile=${mobile}${more}">${text}</a>`
    // A mobile without a member, or with a locked one, gets no links. A member with a `storeId`
    // gets two, the second with `&side=seller` added to the address.
    const links = !member || member.locked ? '' : link('Buyer') + (member.storeId ? link('Seller', '&side=seller') : '')
    return `<div class="row">${told(`${mobile} ${member?.memberNickName ?? ''}`, about)}${links}</div>`
  })
}

/**
 * `data-knob` holds the bare name, to which the script adds `demo-` for the cookie. The knob
 * `delay` is thus shown and stored as `demo-delay`.
 */
function knobRow([name, { about, choices }]: [string, NonNullable<Area['knobs']>[string]]) {
  // The "off" option has an empty value, which makes the script delete the cookie. The other
  // options have no `value`, so their text is what gets stored.
  const field = choices
    ? `<select data-knob="${name}"><option value="">off</option>${each(choices, (one) => `<option>${escaped(one)}</option>`)}</select>`
    : `<input data-knob="${name}">`
  return `<label class="row">${told(`demo-${name}`, about)}${field}</label>`
}

/**
 * The box belongs to no form. The script collects the ticked values from the whole page when the
 * reset form is sent.
 */
const stateRow = ([name, { about }]: [string, { about: string }]) =>
  `<label class="row"><input type="checkbox" value="${name}">${told(name, about)}</label>`

/**
 * Each field starts with its declared value, and its `name` becomes the query parameter. `output`
 * has to stay inside the form, as the script looks there for the place to show a JSON answer.
 */
const hookRow = ([name, { about, fields = {} }]: [string, Hook]) =>
  `<form class="row" data-hook="${name}">${told(`/demo/${name}`, about)}<button class="go">Run</button><p>${each(
    Object.entries(fields),
    ([field, value]) => `<label><small>${field}</small><input name="${field}" value="${escaped(value)}"></label>`,
  )}</p><output></output></form>`

/**
 * The second line lists only the parts that are set: with `as` and `state` but no `side`, it shows
 * two parts and one dot.
 */
const pageRow = ([path, { as, side, state }]: [string, Opening]) =>
  `<a class="row" href="/demo/enter?page=${path}">${told(path, [as, side, state].filter(Boolean).join(' · '))}</a>`

/**
 * Reads the areas themselves instead of the merged Maps, which no longer tell which area a name
 * came from. Areas that declare nothing of the kind get no heading.
 */
function byArea<Value>(pick: (area: Area) => Record<string, Value> | undefined, row: (one: [string, Value]) => string) {
  return each(areas, (area) => {
    const own = Object.entries(pick(area) ?? {})
    return own.length ? `<details><summary>${area.name} <i>${own.length}</i></summary>${each(own, row)}</details>` : ''
  })
}

/**
 * The selectors depend on the row functions: `.row > span` is the result of `told`, and `.row > p`
 * holds the fields of a hook. `input:not([type])` spares the checkboxes, so text inputs must stay
 * without a `type`.
 */
const style = `
* { box-sizing: border-box }
body { max-width: 720px; margin: auto; padding: 8px 12px 48px; font: 15px/1.4 system-ui, sans-serif; color: #222; background: #f5f5f3 }
h1 { margin: 12px 0 4px; font-size: 22px } h2 { margin: 24px 0 8px; font-size: 17px; scroll-margin: 52px }
nav { position: sticky; top: 0; display: flex; gap: 16px; padding: 12px 0; background: inherit }
a { color: #b5271b; text-decoration: none } small { display: block; font-size: 13px; color: #666 }
section { padding: 0 12px; border-radius: 10px; background: #fff }
section > * + *, details .row { border-top: 1px solid #eee }
summary { padding: 11px 0; cursor: pointer } i { font-style: normal; color: #666 }
.row { display: flex; flex-wrap: wrap; gap: 0 8px; align-items: center; padding: 9px 0 }
.row > span { flex: 1; min-width: 0; overflow-wrap: anywhere } b { font-weight: 600 }
.row > p { display: flex; flex-wrap: wrap; gap: 4px 8px; width: 100%; margin: 0 }
input:not([type]), select { width: 96px; height: 32px; padding: 0 6px; border: 1px solid #bbb; border-radius: 6px; font: inherit; background: #fff }
p input:not([type]) { width: 148px }
.go { padding: 6px 12px; border: 0; border-radius: 16px; font: inherit; color: #fff; background: #b5271b; cursor: pointer }
output { width: 100%; font: 12px/1.6 monospace; overflow-wrap: anywhere }`

/**
 * Runs in the browser. Knobs are saved on every input, but ticked states only when the reset form
 * is sent, and before the request, so that it carries the new cookie. Empty hook fields are left
 * out of the query. An answer other than JSON makes the browser open the same address, so such a
 * hook is requested twice. The texts are joined with `+` because a backtick or a dollar sign with
 * a brace would be taken by the surrounding template.
 */
const script = `
const all = (selector) => [...document.querySelectorAll(selector)]
const read = (name) => decodeURIComponent(document.cookie.match('(?:^|; )demo-' + name + '=([^;]*)')?.[1] ?? '')
const keep = (name, value) => (document.cookie = 'demo-' + name + '=' + encodeURIComponent(value) + ';path=/' + (value ? '' : ';max-age=0'))
for (const field of all('[data-knob]')) {
  field.value = read(field.dataset.knob)
  field.oninput = () => keep(field.dataset.knob, field.value)
}
for (const box of all('[type=checkbox]')) box.checked = read('state').split(',').includes(box.value)
for (const form of all('[data-hook]')) form.onsubmit = async (event) => {
  event.preventDefault()
  if (form.dataset.hook === 'reset') keep('state', all('[type=checkbox]:checked').map((box) => box.value).join())
  const address = '/demo/' + form.dataset.hook + '?' + new URLSearchParams([...new FormData(form)].filter(([, value]) => value))
  const answer = await fetch(address)
  if (answer.headers.get('content-type')?.includes('json')) form.querySelector('output').value = await answer.text()
  else location.href = address
}`

/**
 * A function, so each call draws the accounts anew. The names in `nav` must equal the ids of the
 * headings, as they serve as link targets. `serverKnobs` is turned into pairs to match the entries
 * of the `knobs` Map.
 */
export const overview = () =>
  Buffer.from(`<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Demonstration market</title><style>${style}</style>
<h1>Demonstration market</h1>
<small>SMS code ${SMS_CODE}, password ${PASSWORD}, payment password ${PAY_PASSWORD}. Any other mobile number creates a new member.</small>
<nav>${each(['Accounts', 'Pages', 'Hooks', 'Knobs', 'States'], (name) => `<a href="#${name}">${name}</a>`)}</nav>
<h2 id="Accounts">Accounts</h2><section>${accountRows()}
<div class="row">${told('Guest', 'Not signed in')}<a class="go" href="/demo/enter?mobile=guest">Open</a></div></section>
<h2 id="Pages">Pages</h2><section>${byArea((area) => area.openings, pageRow)}</section>
<h2 id="Hooks">Hooks</h2><section>${byArea((area) => area.hooks, hookRow)}</section>
<h2 id="Knobs">Knobs</h2><section>${each([...Object.entries(serverKnobs), ...knobs], knobRow)}</section>
<h2 id="States">Starting states</h2><section>${each(states, stateRow)}
<form class="row" data-hook="reset">${told('/demo/reset', 'Resets the market, with the starting states ticked above')}<button class="go">Reset</button><output></output></form></section>
<script>${script}</script>`)
