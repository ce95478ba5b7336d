/*
 * Opens the search and detail pages that lie in a portal kind's folder, with the programme and
 * episode carried in the query. Both openers hand their route and query to one helper, which
 * chooses the way to navigate.
 */
import { isInHost } from 'kit/host/env'
import { stringifyQuery } from 'kit/pages/route'
import type { Id, ProgrammeVod } from '#api/radioAndTv'
import { router } from '#router'
import { openPage } from '#utils/addresses'
import type { PortalKind } from './kinds'

type Named = { id: Id; code?: string; programName?: string }

/**
 * Inside the host the address goes to openPage; elsewhere the app's own router pushes it.
 */
function openRoute(route: `/${string}`, query: Record<string, string | number>) {
  const address = `${route}?${stringifyQuery(query)}` as const
  if (isInHost()) openPage(address)
  else router.push(address)
}

export const openSearch = (
  { folder }: PortalKind,
  { id: programId, code = '', programName = '' }: Named,
) => openRoute(`${folder}/searchList`, { code, programId, programName })

export const openEpisode = (
  { folder }: PortalKind,
  { id: programId, code = '', programName = '' }: Named,
  { id, period = '' }: Pick<ProgrammeVod, 'id' | 'period'>,
) => openRoute(`${folder}/detail`, { id, programId, period, code, programName })
