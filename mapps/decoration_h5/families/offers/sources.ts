import type { ComponentRecord } from '#assembly'
import type { DataFetchOptions, DataFetchSource } from './dataFetch'
import type { ApiType } from './offers'

type Strategy = DataFetchOptions['strategy']

/** A block's height in design pixels, where its operator gave one that can be meant. */
export function heightOf({ height = 0 }: ComponentRecord) {
  const whole = Math.floor(height)
  return whole > 0 ? { height: whole } : {}
}

const KINDS: Partial<Record<number, ApiType>> = { 302: 'daodian', 303: 'merchant' }

/** What a row of three shows, by its code. */
export const kindOf = ({ code }: ComponentRecord): ApiType => KINDS[Number(code)] ?? 'dianshang'

const groupOf = ({ groupInfo }: ComponentRecord) => (groupInfo?.id ? [{ key: groupInfo.id }] : [])

const ROW: Partial<Record<number, Strategy>> = { 1: 'custom', 2: 'given', 3: 'choose', 4: 'json' }

/** How a row of three gets its entries. */
export function rowSource(record: ComponentRecord): [DataFetchSource, Strategy] {
  const strategy = ROW[Number(record.contentExtractType)]
  const { dataList, jsonUrl } = record
  return strategy ? [{ dataList, jsonUrl, groupList: groupOf(record) }, strategy] : [{}, 'given']
}

const LONG: Partial<Record<number, Strategy>> = { 1: 'choose', 2: 'custom', 3: 'choose', 4: 'json' }

/** How a long list gets its entries. */
export function listSource(record: ComponentRecord, kind: ApiType): [DataFetchSource, Strategy] {
  const type = Number(record.contentExtractType)
  const strategy = (kind !== 'merchant' || type !== 3 ? LONG[type] : undefined) ?? 'all'
  const { dataList, jsonUrl, groupList = groupOf(record) } = record
  return [{ dataList, jsonUrl, groupList }, strategy]
}
