import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'

// From top to bottom; a folder may import those below it. `store` and `utils` share a step. The build forbids circles.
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
  { ignores: ['dist', 'node_modules', 'test-results', 'playwright-report'] },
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
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-unused-expressions': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  ...downwards,
)
