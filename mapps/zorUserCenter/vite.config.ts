/*
 * Builds the Vite configuration from this folder, with `splitByScreen` given 4.
 */
import { splitByScreen, defineMiniAppConfig } from '../../kit/build/preset.ts'

export default defineMiniAppConfig(import.meta.dirname, splitByScreen(import.meta.dirname, 4))
