import { useInquiryStore } from '#stores/inquiry'

/** An entry of a picker. */
export interface Choice {
  id: string
  name: string
  /** Those of the next column. */
  childs?: Choice[]
}

export async function loadTypes(): Promise<Choice[] | undefined> {
  const [types] = await useInquiryStore().getContentTypeList()
  return Array.isArray(types) ? types : undefined
}

/** Only the departments themselves can be asked, not what belongs to them. */
export async function loadDepartments(): Promise<Choice[] | undefined> {
  const [answer] = await useInquiryStore().getAllDepartmentList()
  if (answer?.code !== 200) return
  return answer.data?.map(({ id, name }) => ({ id, name })) ?? []
}

/** An area without smaller ones offers a nameless one, which stands for itself. */
export async function loadAreas(): Promise<Choice[] | undefined> {
  const [answer] = await useInquiryStore().getVdmrAreaList()
  return answer?.childs?.map(({ code, name, childs }) => ({
    id: code,
    name,
    childs: childs?.length
      ? childs.map((child) => ({ id: child.code, name: child.name }))
      : [{ id: code, name: '' }],
  }))
}
