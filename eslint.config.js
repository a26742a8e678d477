import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'
import own from './scripts/lint-rules.js'

/** The features that other features may import. A route may use any. */
const openFeatures = [
  'account',
  'address',
  'cart',
  'checkout',
  'coupon',
  'decoration',
  'goods',
  'login',
  'logistics',
  'matchmaking',
  'order',
  'payment',
  'seller/shared',
  'works',
]

/** Low-level functions for which features and routes have a way of their own. */
const olderTwins = {
  request: 'a typed call of src/api',
  $getPartNumber: 'Price.vue',
  loading: 'page.wait()',
}

// From top to bottom; a folder may import those below it. `store` and `utils` share a step.
const layers = [
  ['app'],
  ['routes'],
  ['features'],
  ['components'],
  ['api'],
  ['store', 'utils'],
  ['platform'],
  ['config'],
]

const downwards = layers.map((names, step) => {
  const above = layers.slice(0, step).flat()
  return {
    files: names.map((name) => `src/${name}/**`),
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['vant', 'vant/*'],
              message: 'Kit components need no import; for toasts and dialogs use @/platform/ui.',
            },
            { group: ['**/demo/**'], message: 'The demonstration backend never ships.' },
            ...(names.includes('features')
              ? [
                  {
                    regex: `^@/features/(?!(${openFeatures.join('|')})/)`,
                    message: 'This feature is not open to others. Move what both need to a shared place.',
                  },
                ]
              : []),
            ...(above.length
              ? [
                  {
                    group: above.flatMap((name) => [`@/${name}`, `@/${name}/**`]),
                    message: 'Imports point downwards, see ARCHITECTURE.md.',
                  },
                ]
              : []),
          ],
        },
      ],
    },
  }
})

export default tseslint.config(
  { ignores: ['dist', 'release', 'node_modules', 'test-results', 'playwright-report'] },
  ...tseslint.configs.recommended,
  ...vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: tseslint.parser } },
  },
  {
    rules: {
      'vue/no-v-html': 'error',
      'vue/multi-word-component-names': 'off',
      'vue/prop-name-casing': 'off',
      '@typescript-eslint/no-unused-expressions': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  {
    // A decoration's data has whatever fields its editor gave it.
    files: ['src/components/deco/**', 'src/features/{decoration,points/deco}/**'],
    rules: { '@typescript-eslint/no-explicit-any': 'off' },
  },
  { plugins: { own } },
  { files: ['{src,demo,tests}/**/*.{ts,vue}'], rules: { 'own/money-sign': 'error' } },
  {
    files: ['src/{features,routes}/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...Object.entries(olderTwins).map(([name, instead]) => ({
          selector: `ImportSpecifier[imported.name="${name}"]`,
          message: `Use ${instead} in place of ${name}.`,
        })),
      ],
    },
  },
  ...downwards,
)
