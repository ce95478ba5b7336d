import { parseJson } from 'kit/utils/json'
import type { ComponentRecord } from '#assembly'

/** What an operator set for a seat. What can't be read counts as nothing. */
export function readInstructions<Settings extends object>({
  componentCode,
  instructions,
}: ComponentRecord): Partial<Settings> {
  if (typeof instructions !== 'string') return (instructions ?? {}) as Partial<Settings>
  try {
    return (instructions && parseJson(instructions)) || {}
  } catch (error) {
    console.warn(`${componentCode}: instructions 解析失败`, error)
    return {}
  }
}
