import { editionOf, type EditionName } from 'kit/editions'
import { useAppStore } from '#stores/app'

async function isOneOf(...names: EditionName[]) {
  const site = await useAppStore().getSiteInfo()
  return !!site && names.includes(editionOf(site.id)!)
}

/** Whether this is the newspaper that has a user centre of its own. */
export const isPvtrSite = () => isOneOf('pvtr', 'pvtrSecond')

/** Whether the edition's media accounts have hot lists of the second kind. */
export const usesHotListV2 = () => isOneOf('medran', 'vantor')
