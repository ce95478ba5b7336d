import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { localNamesOf } from './localNames.ts'

/**
 * A news story from which many different ones are created. Its texts contain placeholders, which
 * `createRenderer` replaces.
 */
export interface StoryTemplate {
  title: string
  shortTitle?: string
  /** First paragraph, also used as the summary. */
  lead: string
  /** Further paragraphs. */
  body?: string[]
  /** HTML of the whole article. By default, the article is composed of the other texts. */
  html?: string
  /** What the images show, such as `city/metro`. */
  cover: string
  /** Tags, separated by commas. */
  tally?: string
  /** Possible values of each placeholder, separated by `|`, or a range of numbers such as `20-60`. */
  placeholderValues?: Record<string, string>
  /** Fields of the published record that replace the usual ones. */
  recordFields?: Record<string, unknown>
}

/** Templates for the news about one subject, such as sport. */
export interface Subject {
  stories: StoryTemplate[]
  /** Paragraphs with quotes that suit all stories. */
  quotes: string[]
  /** Last paragraphs that suit all stories. */
  closings: string[]
}

/**
 * Converts a title to HTML, as lists contain it.
 *
 * @param isStyled whether to emphasise the text before a `｜`, and to write quotation marks as entities
 */
export function titleMarkup(title: string, isStyled: boolean) {
  const markup = title.replaceAll('&', '&amp;')
  if (!isStyled) return markup
  return markup
    .replace(/^[^<｜丨]+(?=[｜丨])/, '<em>$&</em>')
    .replace('“', '&ldquo;')
    .replace('”', '&rdquo;')
}

/**
 * Creates a function that replaces the placeholders in a story's texts.
 *
 * `{road}` becomes a random road of the edition's city, the same one in all texts of the story. `{road2}`,
 * `{road3}` and so on are other roads.
 *
 * @param values values of further placeholders, as in `StoryTemplate.placeholderValues`
 * @param seed determines the random choices
 */
export function createRenderer(
  edition: Edition,
  values: Record<string, string> = {},
  seed: string,
) {
  const localNames = localNamesOf(edition)

  function valueOf(placeholder: string) {
    const ownValues = values[placeholder]
    const [, min, max] = /^(\d+)-(\d+)$/.exec(ownValues ?? '') ?? []
    const name = ownValues || localNames[placeholder] ? placeholder : placeholder.slice(0, -1)
    const random = createRandom(`${seed}/${name}`)
    if (max) return String(Math.floor(random.between(Number(min), Number(max) + 1)))
    const choices = ownValues?.split('|') ?? localNames[name]
    if (!choices) throw new Error(`No values for {${placeholder}}`)
    const offset = name === placeholder ? 0 : Number(placeholder.at(-1)) - 1
    return choices[(Math.floor(random.between(0, choices.length)) + offset) % choices.length]!
  }

  return function render(text: string): string {
    return text.replace(/\{(\w+)\}/g, (_, placeholder: string) => render(valueOf(placeholder)))
  }
}
export type Render = ReturnType<typeof createRenderer>
