/*
 * Registers the category records and the pages that show them. The records are a deep copy, so
 * changes in a world do not reach the shared `categories` list.
 */
import { defineArea } from '../../area'
import { categories } from './seed'

export default defineArea({
  records: { categories: () => structuredClone(categories) },
  states: {
    'classic-categories': {
      about: 'The category tab has its older layout',
      run: ({ settings }) => void (settings.category_switch = '1'),
    },
  },
  openings: {
    '/pages/category/category': {},
    '/pages/category/oldCategory': {},
    '/pages/search/search': {},
    '/standard/product/list': {},
  },
})
