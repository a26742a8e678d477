/*
 * Describes the three families of a shop's saved texts as data: the display name, the list and
 * editor pages, and the form's fields.
 */
import type { TextFamily } from '@/api/helpdesk/seller/texts'
import type { RoutePath } from '@/platform/page'

interface Family {
  name: string
  list: RoutePath
  editor: RoutePath
  /**
   * `key` is the message property that the input fills, and `missing` is the prompt for an empty
   * input.
   */
  fields: { key: 'msgContent' | 'msgReply'; label: string; missing: string }[]
}

/**
 * The Record type turns a new `TextFamily` without an entry here into a type error.
 */
export const FAMILIES: Record<TextFamily, Family> = {
  auto: {
    name: '欢迎语',
    list: '/seller_im/welcome/index',
    editor: '/seller_im/welcome/add',
    fields: [{ key: 'msgContent', label: '欢迎语', missing: '请输入欢迎语' }],
  },
  quick: {
    name: '快捷回复',
    list: '/seller_im/reply/index',
    editor: '/seller_im/reply/add',
    fields: [{ key: 'msgContent', label: '快捷回复语', missing: '请输入内容' }],
  },
  problem: {
    name: '常见问题',
    list: '/seller_im/issue/index',
    editor: '/seller_im/issue/add',
    fields: [
      { key: 'msgContent', label: '问题', missing: '请输入问题' },
      { key: 'msgReply', label: '问题回复', missing: '请输入回复内容' },
    ],
  },
}
