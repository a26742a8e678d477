/*
 * Mounts a `ListView` on a hand-made reactive list and checks that the state inside a row
 * component follows its record, not its position.
 */
import { createApp, h, nextTick, reactive, ref } from 'vue'
import { expect, test } from 'vitest'
import ListView from './ListView.vue'

test('an opened row stays with its record when another record is inserted before it', async () => {
  const records = (...ids: number[]) => [ids.map((addressId) => ({ addressId, memberId: 7 }))]
  const list = reactive({ pages: records(1, 2), rows: [1, 2], state: 'no_more_data', noteSight() {}, next() {} })
  /** Row that stores the record for which it was opened, like a swiped row. */
  const Row = {
    props: ['row'],
    // `ref` copies the id once, during setup, so a component reused for another record shows two
    // different numbers.
    setup(props: { row: { addressId: number } }) {
      const opened = ref(props.row.addressId)
      return () => h('p', `${opened.value}=${props.row.addressId}`)
    },
  }
  const root = document.createElement('div')
  const rows = { default: ({ row }: { row: object }) => h(Row, { row } as never) }
  createApp({ render: () => h(ListView as never, { list, emptyText: '' }, rows) }).mount(root)
  // Keys made from positions would give `1=3`, `2=1` and `2=2` here.
  list.pages = records(3, 1, 2)
  await nextTick()
  expect([...root.querySelectorAll('p')].map((row) => row.textContent)).toEqual(['3=3', '1=1', '2=2'])
})
