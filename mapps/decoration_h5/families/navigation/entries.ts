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

const fetchClass = async (record: ComponentRecord) =>
  (await listOf(noted('获取导航服务失败', servicesOf(record)))) ?? []

/** Chosen services as they are called today; those that nobody knows any more stay as they were. */
async function withDetails(list: ChosenEntry[]) {
  const ids = list.flatMap((entry) => (isService(entry) && entry.source?.id) || [])
  if (!ids.length) return list
  const call = noted('批量获取导航应用详情失败', detailByIds(ids.join(',')))
  const known = (await recordOf(call)) ?? {}
  return list.map((entry) => {
    const source = isService(entry) && known[entry.source?.id ?? '']
    return source ? { ...entry, source } : entry
  })
}

/** What a grid shows: the services of a class, or what its operator chose. */
export async function loadEntries(record: ComponentRecord): Promise<NavEntry[]> {
  const type = Number(record.contentExtractType)
  if (type === 1) return (await fetchClass(record)).map(readService)
  const chosen = record.dataList ?? []
  return (type === 2 ? await withDetails(chosen) : chosen).map(readChosen)
}
