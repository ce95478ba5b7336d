/** As the member service counts them. */
export const SEXES = [
  { name: '保密', sex: 0 },
  { name: '男', sex: 1 },
  { name: '女', sex: 2 },
]

/** Whoever has not said it keeps it private. */
export const nameOfSex = (sex?: number) => (SEXES[Number(sex)] ?? SEXES[0]!).name
