import type { Edition } from '../../../editions.ts'
import { hashId } from '../common.ts'
import { dictionary } from './dictionary.ts'

const OFFICES =
  `市教育局 市公安局 市民政局 市人社局 市自然资源局 市生态环境局 市住建局 市交通运输局 市水利局
  市农业农村局 市文旅局 市卫健委 市市场监管局 市城管局 市医保局 市供电公司`.split(/\s+/)

/** Values of `type`. Mini-apps don't list departments of the type `OTHER`. */
const COUNTY = 0
const OFFICE = 1
const OTHER = 2

const createDepartment = (type: number) => (name: string, index: number) => ({
  id: hashId(`inquiry/department/${name}`),
  name,
  type,
  // Two departments of a type share each value, to test that mini-apps keep their order when they sort.
  sort: 100 - Math.floor(index / 2),
})

/** All departments of the inquiry app. */
export const departments = [
  ...OFFICES.map(createDepartment(OFFICE)),
  ...dictionary.regionalClassify.map(({ name }) => name).map(createDepartment(COUNTY)),
  ...['问政平台编辑部'].map(createDepartment(OTHER)),
]

export const findDepartment = (id: unknown) =>
  departments.find((department) => department.id === id)

const toPercent = (part: number, total: number) =>
  `${total ? Math.round((part / total) * 100) : 0}%`

/**
 * Length in days of the periods for which there are rankings: a month, a quarter and a year. The keys are the
 * codes of the periods.
 */
const PERIOD_DAYS: Record<string, number> = { 1: 30, 2: 90, 4: 365 }

/**
 * Returns statistics about how the offices handled questions in a period, or `undefined` if the period is
 * unknown. The office with the most replies is the first.
 */
export function rankDepartments({ siteId }: Edition, period: unknown) {
  const days = PERIOD_DAYS[String(period)]
  if (!days) return
  return departments
    .filter(({ type }) => type === OFFICE)
    .map(({ id, name }) => {
      // A number from 0 to 1 that is always the same for a department and period.
      const quality = Number.parseInt(hashId(`${siteId}/${id}/${days}`).slice(0, 4), 16) / 0xffff
      const handleNum = Math.round(days * (0.2 + quality))
      const finishNum = Math.round(handleNum * (0.6 + quality * 0.4))
      return {
        id,
        department: name,
        handleNum,
        finishNum,
        responseRate: toPercent(finishNum, handleNum),
        satisfyRate: `${Math.round(82 + quality * 17)}%`,
      }
    })
    .sort((a, b) => b.finishNum - a.finishNum)
}

/** Creates the record with the statistics of a department. */
export const createStatistics = (deptName: string, assignQty: number, answerQty: number) => ({
  deptName,
  assignQty,
  answerQty,
  answerRatio: toPercent(answerQty, assignQty),
})
