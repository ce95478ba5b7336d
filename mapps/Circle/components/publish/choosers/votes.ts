import type { Post } from '#api/posts'

/** A vote as its author writes it. */
export interface Vote {
  name: string
  options: { name: string }[]
  /** The options as the server takes them. */
  optStr: string
}

/** Commas part the options from each other: none may hold one. */
const joined = (options: Vote['options']) =>
  options.map(({ name }) => name.replace(/,/g, '，')).join()

export const toVote = (name: string, options: Vote['options']): Vote => ({
  name,
  options: options.map((option) => ({ ...option })),
  optStr: joined(options),
})

/** The vote that a post has, for its author to change. */
export const voteOf = ({ voteContent, optionInfo }: Post) =>
  voteContent && optionInfo?.length
    ? toVote(
        voteContent,
        optionInfo.map(({ optionName }) => ({ name: optionName })),
      )
    : undefined
