import { user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'

const keyOf = (name: string) => `${name}_${user.value.id ?? ''}`

/** What was kept on this phone for the reader. */
export const getReaderStorage = <Kept>(name: string) => getStorage<Kept>(keyOf(name))

export const setReaderStorage = (name: string, value: unknown) => setStorage(keyOf(name), value)
