import type { Department } from '#api/departments'

const GROUPS = [
  { title: '区县', type: 0 },
  { title: '部门', type: 1 },
]

/** The heavier ones first. Those of one weight keep their order, which old engines don't keep in `sort`. */
function byWeight(departments: Department[]) {
  const weights = [...new Set(departments.map(({ sort }) => sort))].sort((a, b) => b - a)
  return weights.flatMap((weight) => departments.filter(({ sort }) => sort === weight))
}

/** The departments in the groups under which people look for them. */
export const groupsOf = (departments: Department[]) =>
  GROUPS.map(({ title, type }) => ({
    title,
    departments: byWeight(departments.filter((one) => one.type === type)),
  }))
