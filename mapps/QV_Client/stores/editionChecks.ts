import { editionOf, type EditionName } from 'kit/host/editions'
import { useAppStore } from '#stores/app'

async function isOneOf(names: EditionName[]) {
  const site = await useAppStore().getSiteInfo()
  return !!site && names.includes(editionOf(site.id)!)
}

/** Newspapers that have a user centre of their own, and no media accounts in it. */
export const PVTR: EditionName[] = ['pvtr', 'pvtrSecond']
export const isPvtrSite = () => isOneOf(PVTR)

/** Whether the edition's media accounts have hot lists of the second kind. */
export const usesHotListV2 = () => isOneOf(['medran', 'vantor'])
