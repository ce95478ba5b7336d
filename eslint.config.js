/*
 * Builds the lint rules for the whole repository: recommended sets first, then rules for certain
 * folders, and finally Prettier's. Much of it guards the architecture: the kit knows neither apps
 * nor mocks, apps don't know each other, and mocks don't use the kit. `forbidImports` makes one
 * entry per folder for this. The syntax bans are kept in one list, because several entries have to
 * repeat them.
 */
import { readdirSync } from 'node:fs'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'
import { layout } from './tools/oldWebViewLayout.js'

/** Forbids imports that match `patterns` in some files. */
const forbidImports = (files, patterns, message) => ({
  files,
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ group: patterns, caseSensitive: true, message }] },
    ],
  },
})

/**
 * Each folder in `mapps` gets its own import rule below, so a new app is covered without a change
 * here. The path is relative to the working directory, so ESLint has to run from the root of the
 * repository.
 */
const apps = readdirSync('mapps')

/**
 * Selectors for patterns that are valid but unwanted. In order, they report `[...[a, b], c]`, `()
 * => (x = 1)`, `return void save()` and `void 0`. A plain statement such as `void save()` passes.
 */
const forbiddenSyntax = [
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
  {
    selector: 'UnaryExpression[operator="void"] > :not(CallExpression).argument',
    message: 'Use `void` only for a promise that is deliberately not awaited.',
  },
]

/**
 * The order matters: when several entries set the same rule for a file, the options of the last
 * one replace the earlier ones instead of adding to them. That is why the stricter entry for `kit`
 * and `mapps` spreads `forbiddenSyntax` again, and why the entry for the tests of apps comes after
 * those of the apps: it replaces their import patterns with one that doesn't mention the mocks.
 * Prettier's entry is last so that it can turn off formatting rules set before it.
 */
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
      '@typescript-eslint/no-unused-vars': 'off', // TypeScript reports them
      '@typescript-eslint/no-explicit-any': 'error',
      'vue/block-order': ['error', { order: ['script', 'template', 'style'] }],
      // Unscoped styles would also apply to HTML from servers, which has class names of its own.
      'vue/enforce-style-attribute': ['error', { allow: ['scoped'] }],
      'vue/define-macros-order': ['error', { order: ['defineProps', 'defineEmits'] }],
      'vue/multi-word-component-names': 'off', // a page is named after its route
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/no-template-target-blank': 'error',
    },
  },
  { files: ['tools/**', 'e2e/**', 'mock/**'], rules: { 'no-console': 'off' } },
  {
    rules: {
      'no-restricted-syntax': ['error', ...forbiddenSyntax],
      'vue/no-restricted-syntax': ['error', ...forbiddenSyntax], // in templates
    },
  },
  {
    files: ['kit/**', 'mapps/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...forbiddenSyntax,
        // `import.meta.env` without the name of a setting
        ...[
          ':not(MemberExpression) > MemberExpression[property.name="env"] > ',
          ':not(MemberExpression) > ',
        ].map((context) => ({
          selector: `${context}MetaProperty`,
          message:
            'Write `import.meta.env.NAME`. Otherwise the build contains the settings of all apps.',
        })),
        {
          selector:
            'TemplateElement[value.raw=/rgba\\([^,]*$/] + TemplateElement[value.raw=/^\\)/]',
          message: 'Old web views ignore `rgba()` without an alpha value.',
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
      ].map(([rule, restriction]) => [
        rule,
        [
          'error',
          {
            ...restriction,
            message: 'Use `openLink`: it prevents the opened site from navigating this window.',
          },
        ],
      ]),
    ),
  },
  forbidImports(
    ['kit/**'],
    ['**/mapps/**', '**/mock/**'],
    'The kit must not depend on apps or mocks.',
  ),
  ...apps.map((app) =>
    forbidImports(
      [`mapps/${app}/**`],
      [...apps.filter((other) => other !== app).map((other) => `**/${other}/**`), '**/mock/**'],
      'Apps must not depend on other apps or on mocks. Move shared code to the kit.',
    ),
  ),
  // Tests may use the mocks.
  forbidImports(['mapps/**/*.test.ts'], ['**/mapps/**'], 'Apps must not depend on other apps.'),
  forbidImports(
    ['mock/**'],
    ['kit/*', '**/kit/**'],
    'Mocks that use our own code would repeat its errors instead of revealing them.',
  ),
  prettier,
)
