/*
 * Holds the specifications and product rows of the editor and keeps them in step. Changes to the
 * values go through `rebuild`, which makes one row for each combination and carries over entries
 * by value id. The starting state comes from a stored hand-over or else from the products of the
 * edited goods. Saving checks the table and either returns it to the goods form or, if nothing
 * changed, just goes back.
 */
import { reactive, shallowRef } from 'vue'
import type { GoodsPicture, GoodsSpec, SellerProduct, SpecValue } from '@/api/goods/seller/goodsRecord'
import { formText, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { $back } from '@/utils/navigation'
import { editedProducts, storedHandOver } from '../stored'
import { fitting, keptPictures, missingPictures } from './handOver'
import { useHandBack } from './library'
import { calculateAttribute, enteredIn, rebuilt, withDefault, withImageSpec, withSpec, type Terms } from './matrix'

/** State of the specification editor. There may be a thousand rows, so Vue does not track them one by one. */
export function useMatrix(terms: Terms) {
  const page = usePage()
  const handBack = useHandBack()
  const stored = fitting(storedHandOver(), terms.kind)
  const listed = stored ? undefined : editedProducts()
  // Both refs are shallow, so a change must assign a new array; altering one in place would not
  // update the view.
  const specs = shallowRef(stored?.specInfoList ?? [])
  const rows = shallowRef(stored?.productList ?? listed ?? [])
  /** Whether the rows are the stored products of a goods without specifications. */
  const isListed = () => !!listed && !specs.value.length
  // Ids of values whose pictures are still uploading, as text so that 12 and "12" match. `save`
  // waits until it is empty.
  const uploading = new Set<string>()

  // A specification without values leaves no rows at all, while an empty list of specifications
  // gives a single row.
  function rebuild(changed = specs.value, from = rows.value) {
    specs.value = changed
    rows.value = calculateAttribute(changed, from, terms)
  }
  // Runs before `markSaved`, so that the rebuilt rows are the state to compare with. Listed
  // products are left alone because a rebuild would drop their product ids.
  if (stored) rebuild()
  const entered = () => enteredIn({ isVirtualGoods: terms.kind, specInfoList: specs.value, productList: rows.value })
  // A reload of the browser turns missing fields into null. `formText` does the same, so they do not count as changed.
  const { isChanged, markSaved } = useChanges(() => JSON.parse(formText(entered())))
  markSaved()
  if (!terms.isView) {
    useUnsavedWarning(isChanged)
    // Only the entries are kept, and the setter fills the rows up again from the specifications.
    // Restoring after `markSaved` makes a draft count as changed.
    page.persistForm({
      get entered() {
        return entered()
      },
      set entered(kept) {
        specs.value = kept.specInfoList
        rows.value = rebuilt(kept).productList
      },
    })
  }

  function save() {
    if (uploading.size) return toast('上传图片正在处理中，请稍后')
    const faults = [
      ...missingPictures(specs.value),
      ...specs.value
        .filter(({ specValueList }) => !specValueList.length)
        .map(({ specName }) => `${specName}的规格值不能为空`),
    ]
    // Picks the first row as default but stops, so that the seller sees the choice before saving
    // again.
    if (rows.value.length && !rows.value.some(({ isDefault }) => Number(isDefault))) {
      rows.value = withDefault(rows.value, 0)
      return toast('多规格商品需要设置默认选中数据')
    }
    // The last fault is the one reported, so a specification without values comes before a missing
    // picture.
    if (!passes(faults.at(-1), !rows.value.length && '请设置规格项详情信息')) return
    if (!isChanged()) {
      // Without `data`, the goods form keeps its products and does not count as changed.
      page.opener.emit('acceptDataFromOpenedPage', {})
      return $back()
    }
    const isWhole = ({ specValueId, specValue }: SpecValue) => specValueId && specValue
    // Values lacking an id or a text are dropped along with their rows. Listed products skip this:
    // without specifications, all of them share one empty key and would shrink to a single row.
    if (!isListed())
      rebuild(specs.value.map((spec) => ({ ...spec, specValueList: spec.specValueList.filter(isWhole) })))
    // Follows the rebuild, which may change the entries, and precedes the step back, which would
    // otherwise raise the warning.
    markSaved()
    handBack({ isVirtualGoods: terms.kind, specInfoList: specs.value, productList: rows.value })
  }

  return reactive({
    specs,
    rows,
    save,

    takeSpec(at: number, typed: GoodsSpec, saved: SpecValue[]) {
      const changed = withSpec(specs.value, rows.value, at, typed, saved)
      // The changed rows must be passed along: they carry the new ids of renamed values, by which
      // their entries are found.
      rebuild(changed.specs, changed.rows)
    },

    // Removal changes the row keys, for example from "12_21" to "12", so the remaining
    // combinations start blank.
    async removeSpec(at: number) {
      if (await modal({ title: '提示', content: '是否确认删除当前规格！' }))
        rebuild(specs.value.filter((_, place) => place !== at))
    },

    toggleImageSpec(at: number) {
      // All pictures are removed, so uploads still running must no longer hold up `save`.
      uploading.clear()
      specs.value = withImageSpec(specs.value, at)
    },

    setPictures({ specValueId }: SpecValue, pictures: GoodsPicture[]) {
      specs.value = specs.value.map((spec) => ({
        ...spec,
        specValueList: spec.specValueList.map((value) =>
          value.specValueId === specValueId ? { ...value, imageList: keptPictures(pictures) } : value,
        ),
      }))
    },

    noteUploading: ({ specValueId }: SpecValue, busy: boolean) =>
      void uploading[busy ? 'add' : 'delete'](String(specValueId)),

    isUploading: ({ specValueList }: GoodsSpec) =>
      specValueList.some(({ specValueId }) => uploading.has(String(specValueId))),

    toggleDefault: (at: number) => void (rows.value = withDefault(rows.value, at)),

    setRow(at: number, row: SellerProduct) {
      // Copies the array so that the view updates; the other rows stay the same objects.
      rows.value = Object.assign([...rows.value], { [at]: row })
    },
  })
}

export type Matrix = ReturnType<typeof useMatrix>
