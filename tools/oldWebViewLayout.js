/*
 * Checks the styles of a Vue component against its own template and reports single declarations to
 * ESLint. It first gathers tags and classes from the template: those inside buttons, and those of
 * buttons that hold a shortened text. Then it walks the rules in the style blocks and looks up the
 * names from the last part of their selectors. Matching is by name alone, so the earlier parts of
 * a selector play no part.
 */
import postcss from 'postcss'

// An ESLint rule for styles that Chromium 64 and web views of that age lay out differently.

const BUTTON_TAGS = ['button', 'HostOnlyButton']

/** Returns the tag and classes in the last part of a selector: `['p', '.title']` for `.card > p.title`. */
const namesInSelector = (selector) =>
  selector
    .split(/[\s>+~]+/)
    .pop()
    .match(/(^|\.)[\w-]+/g) ?? []

/** Yields all elements inside an element of the template. */
function* descendantsOf(element) {
  for (const child of element.children) {
    // Texts and `{{ }}` expressions are children too, but have no start tag from which `namesOf`
    // could read classes.
    if (child.type !== 'VElement') continue
    yield child
    yield* descendantsOf(child)
  }
}

/** Returns the names by which a selector can match an element: its tag and its static classes. */
function namesOf({ rawName, startTag }) {
  // A bound `:class` is a directive and is skipped, because its value is an expression and not a
  // list of names.
  const { value } =
    startTag.attributes.find(({ directive, key }) => !directive && key.name === 'class') ?? {}
  return [rawName, ...(value?.value.match(/\S+/g) ?? []).map((name) => `.${name}`)]
}

/** Whether an element shortens a long text with an ellipsis. */
const hasEllipsis = (element) =>
  namesOf(element).some((name) => ['.one-line', '.two-lines'].includes(name))

const hasDeclaration = (rule, property, valuePattern) =>
  rule.some(({ prop, value }) => prop === property && valuePattern.test(value))

export const layout = {
  create: ({ sourceCode, report }) => ({
    Program() {
      // Parsers other than the one for Vue don't offer this function. `blocks` is then empty and
      // nothing is reported.
      const file = sourceCode.parserServices.getDocumentFragment?.()
      const blocks = file?.children.filter(({ type }) => type === 'VElement') ?? []
      const template = blocks.find(({ name }) => name === 'template')
      const buttons = template
        ? [...descendantsOf(template)].filter(({ rawName }) => BUTTON_TAGS.includes(rawName))
        : []
      const namesInsideButtons = new Set(
        buttons.flatMap((button) => [...descendantsOf(button)].flatMap(namesOf)),
      )
      // `slice(-1)` takes the last name: `.wide` for `<button class="card wide">`, or the tag if
      // the button has no static class.
      const buttonsWithEllipsis = buttons
        .filter((button) => [...descendantsOf(button)].some(hasEllipsis))
        .flatMap((button) => namesOf(button).slice(-1))

      for (const { name, children } of blocks) {
        if (name !== 'style' || !children[0]) continue
        const [{ value: css, range }] = children
        postcss.parse(css).walkRules((rule) => {
          const names = rule.selectors.flatMap(namesInSelector)
          const reportDeclarations = (property, valuePattern, message) =>
            rule.walkDecls(property, ({ value, source }) => {
              if (!valuePattern.test(value)) return
              // postcss counts from the start of the style text, ESLint from the start of the
              // file. With a text that begins at 500, a declaration at 20 is reported at 520.
              const index = range[0] + source.start.offset
              report({ loc: sourceCode.getLocFromIndex(index), message })
            })
          if (names.includes('fieldset')) {
            reportDeclarations(
              'display',
              /flex|grid/,
              'Old web views lay out a fieldset as a block.',
            )
          }
          // An absolutely positioned element takes a percentage height from its containing block,
          // even if that has no explicit height, so it is exempt.
          if (
            !hasDeclaration(rule, 'position', /absolute|fixed/) &&
            names.some((name) => namesInsideButtons.has(name))
          ) {
            reportDeclarations(
              'height',
              /%/,
              'In old web views the content of a button has no height to refer to: use px.',
            )
          }
          if (
            !hasDeclaration(rule, 'align-items', /stretch/) &&
            names.some((name) => buttonsWithEllipsis.includes(name))
          ) {
            reportDeclarations(
              'flex-direction',
              /column/,
              'In old web views long texts overflow such a button: add `align-items: stretch`.',
            )
          }
          // Both declarations must stand in the same rule. `/./` then accepts any value of
          // `padding`, whereas longhands such as `padding-left` have another name and aren't
          // looked up.
          if (
            hasDeclaration(rule, 'overflow-x', /auto/) &&
            hasDeclaration(rule, 'display', /flex/)
          ) {
            reportDeclarations(
              'padding',
              /./,
              'Old web views ignore the padding at the end: use the class `horizontal-scroll`.',
            )
          }
        })
      }
    },
  }),
}
