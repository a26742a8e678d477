import { myTodo, orderMine, weekly } from '@/api/zozorazor/ly'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { failsWith } from '../shared/client'

/** Loads the to-dos, recommendations and orders that the message centre shows besides messages. */
export function useSections() {
  const eachShow = { onShow: true, report: sayNothing }
  return {
    todos: useLoad(() => dataOf(myTodo(), null).then((rows) => (Array.isArray(rows) ? rows : [])), {
      onShow: true,
      report: failsWith('待办加载失败'),
    }),
    picks: useLoad(
      async () => (await dataOf(weekly(), null))?.items?.filter(({ matchStatus }) => matchStatus === 1) ?? [],
      eachShow,
    ),
    orders: useLoad(() => rowsOf(orderMine({ pageSize: 10, current: 1 })), eachShow),
  }
}
