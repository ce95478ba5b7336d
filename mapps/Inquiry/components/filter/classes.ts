import type { Choice } from '#dictionary'

/** What questions are narrowed by, as the dictionary and the requests name it. */
export const CLASSES = [
  { name: '区域', list: 'regionalClassify', ids: 'regionalList' },
  { name: '行业分类', list: 'industryClassify', ids: 'industryList' },
] as const

const idsOf = (joined: string) => joined.split(',').filter(Boolean)

/** Whether the ids, joined by commas, name it. */
export const isChosen = (joined: string, { id }: Choice) => idsOf(joined).includes(String(id))

/** The ids with this one, or without it where they had it. */
export const toggle = (joined: string, choice: Choice) =>
  (isChosen(joined, choice)
    ? idsOf(joined).filter((id) => id !== String(choice.id))
    : [...idsOf(joined), choice.id]
  ).join(',')
