import { readdirSync } from 'node:fs'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'
import { layout } from './tools/oldWebViews.js'

/** Who may import whom: a room never reaches into a neighbour's. */
const closed = (files, forbidden, why) => ({
  files,
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ group: forbidden, caseSensitive: true, message: why }] },
    ],
  },
})

const apps = readdirSync('mapps')

/** One effect per statement, and literals that read as they are. */
const plainSyntax = [
  {
    selector:
      ':matches(ObjectExpression, ArrayExpression) > SpreadElement > :matches(ObjectExpression, ArrayExpression).argument',
    message: 'Write the entries of this literal out instead of spreading it.',
  },
  {
    selector: 'ArrowFunctionExpression > AssignmentExpression.body',
    message: 'Put the assignment into a block, as a statement of its own.',
  },
  {
    selector: ':not(ExpressionStatement) > UnaryExpression[operator="void"]',
    message: 'Use `void` only as a statement, for a promise that is deliberately not awaited.',
  },
]

export default defineConfig(
  { ignores: ['dist', '**/node_modules', '.cache'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    plugins: { 'old-web-views': { rules: { layout } } },
    rules: { 'old-web-views/layout': 'error' },
  },
  {
    rules: {
      'no-console': ['error', { allow: ['warn', 'error'] }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      '@typescript-eslint/no-unused-vars': 'off', // the compiler says it
      '@typescript-eslint/no-explicit-any': 'error',
      'vue/block-order': ['error', { order: ['script', 'template', 'style'] }],
      // Markup from servers keeps its class names: an open rule would dress it.
      'vue/enforce-style-attribute': ['error', { allow: ['scoped'] }],
      'vue/define-macros-order': ['error', { order: ['defineProps', 'defineEmits'] }],
      'vue/multi-word-component-names': 'off', // a page is named after its route
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/no-template-target-blank': 'error',
    },
  },
  { files: ['tools/**', 'e2e/**', 'mock/**'], rules: { 'no-console': 'off' } },
  { rules: { 'no-restricted-syntax': ['error', ...plainSyntax] } },
  {
    files: ['kit/**', 'mapps/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...plainSyntax,
        ...[
          ':not(MemberExpression) > MemberExpression[property.name="env"] > ',
          ':not(MemberExpression) > ',
        ].map((place) => ({
          selector: `${place}MetaProperty`,
          message: 'Name the setting alone, or those of all apps stand in the build.',
        })),
        {
          selector:
            'TemplateElement[value.raw=/rgba\\([^,]*$/] + TemplateElement[value.raw=/^\\)/]',
          message: 'Old web views see no colour in an `rgba` without its opacity.',
        },
      ],
    },
  },
  {
    files: ['kit/**', 'mapps/**'],
    ignores: ['kit/host/links.ts'],
    rules: Object.fromEntries(
      [
        ['no-restricted-properties', { object: 'window', property: 'open' }],
        ['no-restricted-globals', { name: 'open' }],
      ].map(([rule, what]) => [
        rule,
        [
          'error',
          { ...what, message: '`openLink` keeps other sites from leading this window on.' },
        ],
      ]),
    ),
  },
  closed(['kit/**'], ['**/mapps/**', '**/mock/**'], 'The kit knows no app.'),
  ...apps.map((app) =>
    closed(
      [`mapps/${app}/**`],
      [...apps.filter((other) => other !== app).map((other) => `**/${other}/**`), '**/mock/**'],
      'Apps share through the kit alone.',
    ),
  ),
  // Their tests may try them at a mock.
  closed(['mapps/**/*.test.ts'], ['**/mapps/**'], 'Apps share through the kit alone.'),
  closed(['mock/**'], ['kit/*', '**/kit/**'], 'A mock that shares our code proves nothing.'),
  prettier,
)
