import { mapp } from '../build/preset.ts'

export default mapp(import.meta.dirname)
