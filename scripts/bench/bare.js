// The smallest page that shows a list of products. The home tab's speed is compared with it.
import { createApp, h, shallowRef } from 'vue'

const goods = shallowRef([])
fetch('/v3/goods/front/goods/recommendList?queryType=cart&current=1&pageSize=10')
  .then((answer) => answer.json())
  .then(({ data }) => (goods.value = data.list))

createApp(() =>
  goods.value.map((one) =>
    h('div', { class: 'goods' }, [
      h('img', { src: one.mainImage ?? one.goodsImage, width: 160 }),
      one.goodsName,
      one.goodsPrice,
    ]),
  ),
).mount('#app')
