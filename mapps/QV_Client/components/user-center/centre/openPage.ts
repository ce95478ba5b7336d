import { isInHost } from 'kit/env'
import { requireUser } from 'kit/user'
import { router } from '#router'

/** Opens a page of the user centre; the host gives each a window of its own. */
export const openPage = (page: string) =>
  router.navigateTo(`/pages/user-center/${page}`, isInHost())

/** The same for what belongs to a reader; whoever isn't logged in is asked to. */
export async function openOwnPage(page: string) {
  if (await requireUser()) openPage(page)
}
