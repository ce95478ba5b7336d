import type { Edition } from '../../../editions.ts'
import { idOf } from '../common.ts'
import { dictionary } from './dictionary.ts'

const OFFICES =
  `市教育局 市公安局 市民政局 市人社局 市自然资源局 市生态环境局 市住建局 市交通运输局 市水利局
  市农业农村局 市文旅局 市卫健委 市市场监管局 市城管局 市医保局 市供电公司`.split(/\s+/)

const COUNTY = 0
const OFFICE = 1
/** Kept by the service for itself. */
const OTHER = 2

const department = (type: number) => (name: string, at: number) => ({
  id: idOf(`inquiry/department/${name}`),
  name,
  type,
  // Some weigh the same: they keep their order.
  sort: 100 - Math.floor(at / 2),
})

/** All to whom questions can go. */
export const departments = [
  ...OFFICES.map(department(OFFICE)),
  ...dictionary.regionalClassify.map(({ name }) => name).map(department(COUNTY)),
  ...['问政平台编辑部'].map(department(OTHER)),
]

export const findDepartment = (id: unknown) => departments.find((one) => one.id === id)

const percent = (part: number, whole: number) => `${whole ? Math.round((part / whole) * 100) : 0}%`

/** Days of the periods that the ranking knows. */
const PERIODS: Record<string, number> = { 1: 30, 2: 90, 4: 365 }

/** How the departments did in a period: who answers most stands first, be it at whatever rate. */
export function rankOf({ siteId }: Edition, period: unknown) {
  const days = PERIODS[String(period)]
  if (!days) return
  return departments
    .filter(({ type }) => type === OFFICE)
    .map(({ id, name }) => {
      const luck = Number.parseInt(idOf(`${siteId}/${id}/${days}`).slice(0, 4), 16) / 0xffff
      const handleNum = Math.round(days * (0.2 + luck))
      const finishNum = Math.round(handleNum * (0.6 + luck * 0.4))
      return {
        id,
        department: name,
        handleNum,
        finishNum,
        responseRate: percent(finishNum, handleNum),
        satisfyRate: `${Math.round(82 + luck * 17)}%`,
      }
    })
    .sort((a, b) => b.finishNum - a.finishNum)
}

/** A department's own figures, by its questions. */
export const figuresOf = (deptName: string, assignQty: number, answerQty: number) => ({
  deptName,
  assignQty,
  answerQty,
  answerRatio: percent(answerQty, assignQty),
})
