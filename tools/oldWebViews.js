/*
 * Finds declarations in a Vue component that depend on where its elements stand. The template is
 * read first, because the checks of heights and columns need the names found in and on its
 * buttons. Each style rule is then tested on its own, and what it says in other rules for the same
 * element isn't combined with it. A component without a template still gets the checks for
 * fieldsets and sideways scrolling.
 */
import postcss from 'postcss'

const BUTTONS = ['button', 'HostButton']

/** What a last piece of a selector may name: elements and classes. */
const namesIn = (selector) =>
  selector
    .split(/[\s>+~]+/)
    .pop()
    .match(/(^|\.)[\w-]+/g) ?? []

/** The elements that stand within one. */
function* within(element) {
  // Yields a parent before its children and leaves out the starting element, so a button isn't
  // counted as its own content.
  for (const child of element.children) {
    if (child.type !== 'VElement') continue
    yield child
    yield* within(child)
  }
}

/** By what a selector may name an element: itself, and its classes. */
function namesOf({ rawName, startTag }) {
  const { value } =
    startTag.attributes.find(({ directive, key }) => !directive && key.name === 'class') ?? {}
  // `<p class="a b">` gives `p`, `.a` and `.b`. The dots make them comparable with the names from
  // selectors.
  return [rawName, ...(value?.value.match(/\S+/g) ?? []).map((name) => `.${name}`)]
}

const isCut = (element) =>
  namesOf(element).some((name) => ['.one-line', '.two-lines'].includes(name))

/**
 * Looks at the direct children of the rule. A comment among them has no `prop` and so doesn't
 * match.
 */
const says = (rule, prop, values) => rule.some((one) => one.prop === prop && values.test(one.value))

/** Styles of a component that the oldest web views lay out in a way of their own. */
export const layout = {
  create: ({ sourceCode, report }) => ({
    Program() {
      const file = sourceCode.parserServices.getDocumentFragment?.()
      const parts = file?.children.filter(({ type }) => type === 'VElement') ?? []
      const [template] = parts.filter(({ name }) => name === 'template')
      const buttons = template
        ? [...within(template)].filter(({ rawName }) => BUTTONS.includes(rawName))
        : []
      // For `<button class="a"><span class="b">` this holds `span` and `.b`. A class used both
      // inside and outside buttons counts as inside.
      const inButtons = new Set(buttons.flatMap((button) => [...within(button)].flatMap(namesOf)))
      const cutting = buttons
        .filter((button) => [...within(button)].some(isCut))
        .flatMap((button) => namesOf(button).slice(-1))

      for (const { name, children } of parts) {
        // An empty style block has no text node to parse.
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
          if (
            !says(rule, 'position', /absolute|fixed/) &&
            names.some((one) => inButtons.has(one))
          ) {
            tell('height', /%/, 'Old web views give buttons no height to have a part of: say px.')
          }
          // A rule without `align-items` is reported as well, since `says` finds no `stretch` in
          // it.
          if (!says(rule, 'align-items', /stretch/) && names.some((one) => cutting.includes(one))) {
            tell('flex-direction', /column/, 'Old web views let long texts out of such a button.')
          }
          if (says(rule, 'overflow-x', /auto/) && says(rule, 'display', /flex/)) {
            tell('padding', /./, 'Old web views leave it out at the end: use .sideways.')
          }
        })
      }
    },
  }),
}
