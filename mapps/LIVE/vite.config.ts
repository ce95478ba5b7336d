/*
 * Builds this app with the shared preset, which is told only the folder.
 */
import { defineMiniAppConfig } from '../../kit/build/preset.ts'

export default defineMiniAppConfig(import.meta.dirname)
