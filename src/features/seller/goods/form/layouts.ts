/*
 * Arranges the sections of the goods form into cards, once for publishing and once for editing.
 * Each inner list is a card, and each entry pairs a section component with the props it gets
 * there. Both layouts use the same components, so what differs between them here is the order, the
 * grouping or the props.
 */
import type { Component } from 'vue'
import type { Option } from '@/components/controls/types'
import { NO_REFUND } from './record'
import AfterSale from './sections/AfterSale.vue'
import Basics from './sections/Basics.vue'
import Category from './sections/Category.vue'
import Details from './sections/Details.vue'
import Durations from './sections/Durations.vue'
import Freight from './sections/Freight.vue'
import Kind from './sections/Kind.vue'
import Labels from './sections/Labels.vue'
import MainPictures from './sections/MainPictures.vue'
import PickupPoint from './sections/PickupPoint.vue'
import Places from './sections/Places.vue'
import Products from './sections/Products.vue'
import Reserves from './sections/Reserves.vue'
import ShopCategories from './sections/ShopCategories.vue'
import Switches from './sections/Switches.vue'
import Ways from './sections/Ways.vue'

/** Cards with their sections. The props hold the differences between publishing and editing. */
export type Layout = [section: Component, props?: object][][]

/**
 * Shared by both layouts; the option beside it is '0' when publishing and `NO_REFUND` when
 * editing.
 */
const refundable: Option<string> = { value: '1', label: '支持退款' }

export const PUBLISH_LAYOUT: Layout = [
  [[MainPictures]],
  [[Basics, { label: '商品名称', placeholder: '请输入商品名称', explained: true }]],
  [[Kind], [Category], [Products], [ShopCategories]],
  [[Durations]],
  [[Places]],
  [[Labels, { title: '商品服务' }], [Freight], [Ways, { sent: '送货上门' }]],
  [[PickupPoint]],
  [[AfterSale, { refunds: [{ value: '0', label: '不支持退款' }, refundable] }]],
  [[Reserves, { addText: '新增用户预留信息', addsToBooking: true }]],
  [[Switches]],
  [[Details]],
]

/**
 * `formOf` fills the form with `NO_REFUND` for goods without refunds, so the option here must
 * carry that value and not '0'.
 */
export const EDIT_LAYOUT: Layout = [
  [[MainPictures]],
  [[Basics, { label: '标题', placeholder: '请输入商品标题' }]],
  [[Category, { brandsAtDepth: 3, preselected: true }], [Products], [Kind, { fixed: true }], [ShopCategories]],
  [[Labels], [Freight], [Ways, { sent: '快递物流' }]],
  [[Durations]],
  [[Places]],
  [[PickupPoint]],
  [[AfterSale, { refunds: [refundable, { value: NO_REFUND, label: '不支持退款' }] }]],
  [[Reserves, { addText: '新增预留信息' }]],
  [[Switches]],
  [[Details]],
]
