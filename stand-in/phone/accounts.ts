export interface Account {
  id: string
  name: string
  phone: string
  portrait: string
}

const sample = (id: string, name: string, phone: string, file: string): Account => ({
  ...{ id, name, phone },
  portrait: `${location.origin}/portraits/${file}.svg`,
})

/** People whose phone this can be. */
export const accounts = [
  sample('3f8a1c5e7b924d06a1e2c3d4f5061728', '林晓雨', '13800010001', 'lin'),
  sample('7d20b9e4c6f84a1b95d3e8f7a6b5c4d3', '陈志远', '13800010002', 'chen'),
  sample('a94be1d07c3542f8b6a5948372615f0e', '王秀兰', '13800010003', 'wang'),
]

/** The name, if an account has it or if it is nobody's: empty. */
export function knownName(name: string) {
  if (name && !accounts.some((one) => one.name === name)) throw new Error(`No account ${name}`)
  return name
}
