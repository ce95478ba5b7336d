import type { DictionaryEntry } from '#api/areas'
import { getDictionaryGroup } from '#dictionary'

const SEXES: DictionaryEntry[] = [
  { code: '1', name: '男' },
  { code: '2', name: '女' },
]

/** What people tell about themselves, each as a `ChoiceSheet` offers it. */
export const personal = {
  sex: { title: '选择性别', load: async () => SEXES },
  political: { title: '选择政治面貌', load: () => getDictionaryGroup('POLITICS') },
  education: { title: '选择学历', load: () => getDictionaryGroup('EDUCATION') },
  volunteerType: { title: '选择志愿类型', load: () => getDictionaryGroup('VOLUNTEER') },
}
