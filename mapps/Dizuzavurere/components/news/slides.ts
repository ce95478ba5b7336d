import { reportErrors } from 'kit/http'
import { once } from 'kit/utils/once'
import { loadNewsListJson } from '#api/news'

const open = new Map<string, () => ReturnType<typeof loadNewsListJson>>()

/** The articles that slide above others. Two heads of a page may show the same: they share the question. */
export async function loadSlides(address: string) {
  const ask = open.get(address) ?? once(() => loadNewsListJson(address))
  open.set(address, ask)
  const answer = await reportErrors(ask())
  open.delete(address)
  return answer
}
