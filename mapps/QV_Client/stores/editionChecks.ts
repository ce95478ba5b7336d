import { useAppStore } from '#stores/app'

async function isOneOf(siteIds: string[]) {
  const site = await useAppStore().getSiteInfo()
  return !!site && siteIds.includes(site.id)
}

/** Whether this is the newspaper that has a user centre of its own. */
export const isPvtrSite = () =>
  isOneOf([import.meta.env.VITE_SITE_PVTR, import.meta.env.VITE_SITE_PVTR_SECOND])

/** Whether the edition's media accounts have hot lists of the second kind. */
export const usesHotListV2 = () =>
  isOneOf([import.meta.env.VITE_SITE_MEDRAN, import.meta.env.VITE_SITE_VANTOR])
