import { useInquiryStore } from '#stores/inquiry'

export async function loadTypes() {
  const [types] = await useInquiryStore().getContentTypeList()
  return Array.isArray(types) ? types : undefined
}

/** Only the departments themselves can be asked, not what belongs to them. */
export async function loadDepartments() {
  const [answer] = await useInquiryStore().getAllDepartmentList()
  return answer && (answer.data ?? []).map(({ id, name }) => ({ id, name }))
}

/** An area without smaller ones offers a nameless one, which stands for itself. */
export async function loadAreas() {
  const [answer] = await useInquiryStore().getVdmrAreaList()
  return answer?.childs?.map(({ code, name, childs }) => ({
    id: code,
    name,
    childs: childs?.length
      ? childs.map((child) => ({ id: child.code, name: child.name }))
      : [{ id: code, name: '' }],
  }))
}
