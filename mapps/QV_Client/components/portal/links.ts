import { isInHost } from 'kit/env'
import { writeQuery } from 'kit/pages/route'
import type { Id, Programme, ProgrammeVod } from '#api/rft'
import { router } from '#router'
import type { PortalKind } from './kinds'

const open = (route: string, query: Record<string, string | number>) =>
  router.navigateTo(`${route}?${writeQuery(query)}`, isInHost())

export const openSearch = (
  { folder }: PortalKind,
  { id: programId, code = '', programName }: Pick<Programme, 'code' | 'programName'> & { id: Id },
) => open(`${folder}/searchList`, { code, programId, programName })

export const openEpisode = (
  { folder }: PortalKind,
  { id: programId, code = '', programName }: Programme,
  { id, period = '' }: ProgrammeVod,
) => open(`${folder}/detail`, { id, programId, period, code, programName })
