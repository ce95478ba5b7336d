import postcss from 'postcss'

const BUTTONS = ['button', 'HostButton']

/** What a last piece of a selector may name: elements and classes. */
const namesIn = (selector) =>
  selector
    .split(/[\s>+~]+/)
    .pop()
    .match(/(^|\.)[\w-]+/g) ?? []

/** The elements and classes that stand within buttons. */
function findInButtons(element, isWithin, found) {
  if (isWithin) {
    found.add(element.rawName)
    for (const { directive, key, value } of element.startTag.attributes) {
      if (directive || key.name !== 'class') continue
      for (const name of value.value.split(/\s+/)) found.add(`.${name}`)
    }
  }
  for (const child of element.children) {
    if (child.type !== 'VElement') continue
    findInButtons(child, isWithin || BUTTONS.includes(element.rawName), found)
  }
  return found
}

const isAside = (rule) =>
  rule.some(({ prop, value }) => prop === 'position' && /absolute|fixed/.test(value))

/** Styles of a component that the oldest web views lay out in a way of their own. */
export const layout = {
  create: ({ sourceCode, report }) => ({
    Program() {
      const file = sourceCode.parserServices.getDocumentFragment?.()
      const parts = file?.children.filter(({ type }) => type === 'VElement') ?? []
      const [template] = parts.filter(({ name }) => name === 'template')
      const inButtons = template ? findInButtons(template, false, new Set()) : new Set()

      for (const { name, children } of parts) {
        if (name !== 'style' || !children[0]) continue
        const [{ value: text, range }] = children
        postcss.parse(text).walkRules((rule) => {
          const names = rule.selectors.flatMap(namesIn)
          const tell = (prop, values, message) =>
            rule.walkDecls(prop, ({ value, source }) => {
              if (!values.test(value)) return
              const at = range[0] + source.start.offset
              report({ loc: sourceCode.getLocFromIndex(at), message })
            })
          if (names.includes('fieldset')) {
            tell('display', /flex|grid/, 'Old web views lay out a fieldset as a block.')
          }
          if (!isAside(rule) && names.some((one) => inButtons.has(one))) {
            tell('height', /%/, 'Old web views give buttons no height to have a part of: say px.')
          }
        })
      }
    },
  }),
}
