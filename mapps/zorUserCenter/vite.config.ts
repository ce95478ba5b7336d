import { byScreens, mapp } from '../../kit/build/preset.ts'

export default mapp(import.meta.dirname, byScreens(import.meta.dirname, 4))
