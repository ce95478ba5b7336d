import type { ListResponse } from 'kit/api/responses'
import { AS_FILE, practiceHttp } from '#http'

/** A part of the city, or the city itself, with a practice centre of its own. */
export interface PracticeArea {
  code: string
  name: string
  /** By which lists name it. */
  lesseeId: string
  siteId: string
}

/** A place of up to three levels: the city's districts, their streets, and what lies in those. */
export interface RegionTreeNode {
  code: string
  name: string
  childrens?: RegionTreeNode[]
  regionLevel?: number
}

/** A place as records and forms name it; empty below the level that was chosen. */
export interface Region {
  regionFirst?: string
  regionFirstCode?: string
  regionSecond?: string
  regionSecondCode?: string
  regionThird?: string
  regionThirdCode?: string
}

export const getAreaList = () =>
  practiceHttp.get<{ areas?: PracticeArea[] }>('/cpcdr/json/arealist.json', undefined, AS_FILE)

export const getAreaTree = () =>
  practiceHttp.get<{ areas?: RegionTreeNode[] }>('/cpcdr/json/areajson.json', undefined, AS_FILE)

export interface DictionaryEntry {
  id?: string
  code: string | number
  name: string
}

export interface DictionaryGroup {
  type: number | string
  dics?: DictionaryEntry[]
}

/** The dictionary's groups; an empty type asks for all of them. */
export const getDicProperties = (query: { type: string }) =>
  practiceHttp.get<ListResponse<DictionaryGroup>>('/cpcapi/common/getDicProperties', query)
