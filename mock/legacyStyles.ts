import postcss, { list, type Rule } from 'postcss'

const hasDeclaration = (rule: Rule, prop: string, value: string) =>
  rule.some((node) => node.type === 'decl' && node.prop === prop && node.value === value)

const processor = postcss([
  {
    postcssPlugin: 'legacy-styles',
    Declaration: {
      inset(declaration) {
        const [top = '', right = top, bottom = top, left = right] = list.space(declaration.value)
        for (const [prop, value] of Object.entries({ top, right, bottom, left })) {
          declaration.before({ prop, value })
        }
        declaration.remove()
      },
      gap(declaration) {
        declaration.prop = 'grid-gap' // the old name, which all browsers know
        const rule = declaration.parent as Rule
        if (!hasDeclaration(rule, 'display', 'flex')) return
        const side = hasDeclaration(rule, 'flex-direction', 'column') ? 'top' : 'left'
        const siblings = rule.selectors.map((selector) => `${selector} > * + *`).join()
        const margin = `${siblings} { margin-${side}: ${list.space(declaration.value).pop()} }`
        // The margin is for browsers in which flex boxes don't support `gap`. `@supports` can't test that, so
        // test for `inset`, which browsers began to support soon after.
        rule.after(`@supports not (inset: 0) { ${margin} }`)
      },
    },
  },
])

/**
 * Replaces the CSS properties `inset` and `gap`, which old browsers such as Chromium 64 don't support.
 * esbuild can't do this: it replaces only simple values of `inset`.
 */
export const addLegacyStyles = (css: string) => processor.process(css, { from: undefined }).css
