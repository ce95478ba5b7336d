import { inOneFile, mapp } from '../../kit/build/preset.ts'

export default mapp(import.meta.dirname, inOneFile(4))
