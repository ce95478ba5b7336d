import type { Edition } from '../../editions.ts'
import { createDice } from '../images/pen.ts'
import { namesOf } from './names.ts'

/**
 * A report that comes true in many ways: `{road}` stands for a road of the edition's own town,
 * `{road2}` for another one, and what `words` names for one of the values between `|`, or for a
 * number when it is a span as `20-60`.
 */
export interface Story {
  title: string
  short?: string
  /** The first paragraph, and the summary. */
  lead: string
  body?: string[]
  /** Takes the place of the article that would be written of it. */
  html?: string
  /** What its pictures show, as kind and subject. */
  cover: string
  /** Tags, separated by commas. */
  tally?: string
  words?: Record<string, string>
  /** Fields of its record that would otherwise be chosen for it. */
  looks?: Record<string, unknown>
}

/** Reports on one field, with what people there say and how such reports end. */
export interface Theme {
  stories: Story[]
  voices: string[]
  closings: string[]
}

/** A title in the markup of lists: some editors stress how it begins, and write quotes as entities. */
export function titleMarkup(title: string, isDressed: boolean) {
  const markup = title.replaceAll('&', '&amp;')
  if (!isDressed) return markup
  return markup
    .replace(/^[^<｜丨]+(?=[｜丨])/, '<em>$&</em>')
    .replace('“', '&ldquo;')
    .replace('”', '&rdquo;')
}

/** Fills in a story's words, each the same wherever it stands for the same `seed`. */
export function createWriter(edition: Edition, words: Record<string, string> = {}, seed: string) {
  const names = namesOf(edition)

  function valueOf(word: string) {
    const own = words[word]
    const [, low, high] = /^(\d+)-(\d+)$/.exec(own ?? '') ?? []
    const kind = own || names[word] ? word : word.slice(0, -1)
    const dice = createDice(`${seed}/${kind}`)
    if (high) return String(Math.floor(dice.between(Number(low), Number(high) + 1)))
    const values = own?.split('|') ?? names[kind]
    if (!values) throw new Error(`nothing is called {${word}}`)
    const further = kind === word ? 0 : Number(word.at(-1)) - 1
    return values[(Math.floor(dice.between(0, values.length)) + further) % values.length]!
  }

  return function write(text: string): string {
    return text.replace(/\{(\w+)\}/g, (_, word: string) => write(valueOf(word)))
  }
}
export type Write = ReturnType<typeof createWriter>
