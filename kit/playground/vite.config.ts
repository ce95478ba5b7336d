/*
 * Passes this folder's path to the shared preset, which returns the config.
 */
import { defineMiniAppConfig } from '../build/preset.ts'

export default defineMiniAppConfig(import.meta.dirname)
