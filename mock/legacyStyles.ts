import postcss, { list, type Rule } from 'postcss'

/** Whether a rule says this of its elements. */
const says = (rule: Rule, prop: string, value: string) =>
  rule.some((one) => one.type === 'decl' && one.prop === prop && one.value === value)

const processor = postcss([
  {
    postcssPlugin: 'oldest',
    Declaration: {
      inset(one) {
        const [top = '', right = top, bottom = top, left = right] = list.space(one.value)
        for (const [prop, value] of Object.entries({ top, right, bottom, left })) {
          one.before({ prop, value })
        }
        one.remove()
      },
      gap(one) {
        one.prop = 'grid-gap' // the same by its older name
        const rule = one.parent as Rule
        if (!says(rule, 'display', 'flex')) return
        const side = says(rule, 'flex-direction', 'column') ? 'top' : 'left'
        const places = rule.selectors.map((selector) => `${selector} > * + *`).join()
        const apart = `${places} { margin-${side}: ${list.space(one.value).pop()} }`
        rule.after(`@supports not (inset: 0) { ${apart} }`) // that came soon after gaps in flex boxes
      },
    },
  },
])

/** Has the oldest web views understand what the bundler leaves as it is written. */
export const forOldest = (style: string) => processor.process(style, { from: undefined }).css
