const ID = /(^id|Id)$/

/**
 * Some services number their records. Ids are names, which pages compare with those in addresses and of
 * other services: so they become texts where data comes in. 0 is no id, and stays what counts as none.
 */
export function writeIds(record: object) {
  for (const [name, value] of Object.entries(record)) {
    if (value instanceof Object) {
      writeIds(value)
    } else if (value && typeof value === 'number' && ID.test(name)) {
      Object.assign(record, { [name]: `${value}` })
    }
  }
}
