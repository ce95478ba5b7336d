import { shallowRef } from 'vue'
import { once } from 'kit/utils/once'
import { getJsonData } from '#api/files'

/** Something that people choose from a list of the dictionary. */
export interface Choice {
  id: string
  name: string
  /** The list's own name, where the entry says it. */
  type?: string
}

/** What questions and advice can be about. */
interface ConfigDict {
  problemClassify?: Choice[]
  industryClassify?: Choice[]
  /** Counties and districts. */
  regionalClassify?: Choice[]
  /** Fields of advice. */
  involveFields?: Choice[]
}

/** The dictionary as far as it is known: empty until somebody has needed it. */
export const configDict = shallowRef<ConfigDict>({})

const load = once(async () => {
  const [file, error] = await getJsonData<{ data?: ConfigDict }>('/json/inquiry/dict_config.json')
  if (!file?.data) throw error ?? new Error('An empty dictionary')
  configDict.value = file.data
})

/** A list of the dictionary; nothing when it can't be had. The next call tries again. */
export async function loadChoices(list: keyof ConfigDict): Promise<Choice[] | undefined> {
  await load().catch(() => {})
  return configDict.value[list]
}
