/*
 * Sets the lint rules, above all those that keep imports within `src` going one way. `layers`
 * orders the folders, and `downwards` turns each level into a block that bans imports from the
 * levels above. `closedFeature` and `olderTwins` add bans on closed areas and on older helpers. In
 * a flat config, a later block that matches the same file replaces a rule's options instead of
 * adding to them, so the import patterns of a folder have to stand together in one block.
 */
import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'
import own from './scripts/lint-rules.js'

/** Areas (`src/features/`) that other areas may import from. Routes may import from every area. */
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

/**
 * Matches the address of an area unless an open name and a slash follow. `@/features/cart/x`
 * passes. `@/features/points/x` is caught, and so is `@/features/seller/x`, because only
 * `seller/shared` is open.
 */
const closedFeature = `^@/features/(?!(${openFeatures.join('|')})/)`
const closedMessage =
  'Other features must not import this one. Move the shared code to src/components, src/utils or an open feature.'

/** Low-level functions that features and routes must not import, with their replacements. */
const olderTwins = {
  request: 'a typed call of src/api',
  $getPartNumber: 'Price.vue',
  loading: 'page.wait()',
}

/**
 * Compares the imported name, not the local one, so `request as send` is caught too.
 */
const replaced = Object.entries(olderTwins).map(([name, instead]) => ({
  selector: `ImportSpecifier[imported.name="${name}"]`,
  message: `Use ${instead} instead of ${name}.`,
}))

// From top to bottom. A folder may import only from its own level and the levels below.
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
  // For `components`, at step 3, these are app, routes and features. For `app` the list is empty,
  // and its pattern is left out below. `store` and `utils` share a level, so they may import from
  // each other.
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
              message: 'Vant components need no import. For toasts and dialogs, use @/platform/ui.',
            },
            { group: ['**/demo/**'], message: 'The app must not import the demo backend.' },
            ...(names.includes('features') ? [{ regex: closedFeature, message: closedMessage }] : []),
            ...(above.length
              ? [
                  {
                    group: above.flatMap((name) => [`@/${name}`, `@/${name}/**`]),
                    message: 'A folder may import only from the levels below it, see ARCHITECTURE.md.',
                  },
                ]
              : []),
          ],
        },
      ],
    },
  }
})

/**
 * Features get the bans of `replaced` and one on `import()` of closed areas. That pattern needs
 * escaped slashes, because the selector writes it between slashes.
 */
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
    // The platform's editor defines the fields of decoration data, so they are not typed.
    files: ['src/components/deco/**', 'src/features/{decoration,points/deco}/**'],
    rules: { '@typescript-eslint/no-explicit-any': 'off' },
  },
  { plugins: { own } },
  { files: ['{src,demo,tests}/**/*.{ts,vue}'], rules: { 'own/money-sign': 'error' } },
  { files: ['src/**'], rules: { 'own/import-by-alias': 'error' } },
  { files: ['src/routes/**'], rules: { 'no-restricted-syntax': ['error', ...replaced] } },
  {
    files: ['src/features/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...replaced,
        // `no-restricted-imports` ignores `import()`.
        {
          selector: `ImportExpression[source.value=/${closedFeature.replaceAll('/', '\\/')}/]`,
          message: closedMessage,
        },
      ],
    },
  },
  ...downwards,
)
