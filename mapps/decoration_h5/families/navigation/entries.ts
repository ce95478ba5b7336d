import { listOf, recordOf } from 'kit/api/responses'
import { noted } from '#api/noted'
import { detailByIds, type ServiceItem } from '#api/services'
import type { ChosenEntry, ComponentRecord } from '#assembly'
import { getEnvType } from '#environment'
import { resolveImageUrl } from '#images'
import { linkBuilders } from '#links/linkBuilders'
import { ALL_SERVICES, navigateInMiniProgram, openWindow } from '#links/opening'
import { servicesOf } from './services'

/** A cell of the grid. */
export interface NavEntry {
  title: string
  displayIcon: string
  /** The one that leads to all services. */
  isMore?: boolean
  open: () => unknown
}

/** In the mini program they have a tab of their own. */
export const openAllServices = () =>
  getEnvType() === 'xcx'
    ? navigateInMiniProgram(ALL_SERVICES)
    : openWindow(linkBuilders.allService.allService())

export const MORE: NavEntry = {
  title: '更多',
  displayIcon: '',
  isMore: true,
  open: openAllServices,
}

const readService = (service: ServiceItem): NavEntry => ({
  title: service.title || service.text || '',
  displayIcon: resolveImageUrl(service.icon),
  open: () => openWindow(service, 1),
})

const isService = ({ contentType }: ChosenEntry) => Number(contentType) === 1
const isLink = ({ contentType }: ChosenEntry) => Number(contentType) === 2

function readChosen(entry: ChosenEntry): NavEntry {
  const { title, text, coverImg, source } = entry
  const name = isService(entry) ? source?.title || source?.name || title : title || text
  return {
    title: name ?? '',
    displayIcon: resolveImageUrl(source?.icon || coverImg),
    open: () => (isLink(entry) ? openWindow(entry.url) : openWindow(source, 1)),
  }
}

/** Loads the current data of chosen services by their ids. */
async function fetchDetails(entries: ChosenEntry[]) {
  const ids = entries.flatMap((entry) => (isService(entry) && entry.source?.id) || [])
  if (!ids.length) return {}
  return recordOf(noted('批量获取导航应用详情失败', detailByIds(ids.join(','))))
}

/** Replaces the data that an operator saved for a service. Services that don't exist any more keep theirs. */
function withDetails(entry: ChosenEntry, details: Record<string, ServiceItem>) {
  const source = isService(entry) && details[entry.source?.id ?? '']
  return source ? { ...entry, source } : entry
}

interface LoadedEntries {
  entries: NavEntry[]
  /** Whether the entries have only the data that an operator saved for them, because a request failed. */
  isIncomplete?: boolean
}

/** Loads the services of a class, or what an operator has chosen. Returns `undefined` if there is nothing to show. */
export async function loadEntries(record: ComponentRecord): Promise<LoadedEntries | undefined> {
  const type = Number(record.contentExtractType)
  if (type === 1) {
    const services = await listOf(noted('获取导航服务失败', servicesOf(record)))
    return services && { entries: services.map(readService) }
  }
  const chosen = record.dataList ?? []
  const details = type === 2 ? await fetchDetails(chosen) : {}
  return {
    entries: chosen.map((entry) => readChosen(withDetails(entry, details ?? {}))),
    isIncomplete: details === undefined,
  }
}
