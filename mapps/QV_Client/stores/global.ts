import { reactive } from 'vue'
import { defineStore } from '#stores/defineStore'

/** Where the app runs: in a browser, WeChat or a mini program, or in the host. */
export const EnvType = { OTHER: 0, CLIENT: 1 } as const
export type EnvType = (typeof EnvType)[keyof typeof EnvType]

/** Name of the frame that shows the second column of a wide window. */
export const SECOND_COLUMN = 'second-column'

/** What every page knows of its surroundings. */
export const useGlobalStore = defineStore('global', () => {
  const globalInfo = reactive({
    env: EnvType.OTHER as EnvType,
    /** Names this device in signed requests. */
    deviceId: '',
    /** In pixels, as the heights below. */
    statusBarHeight: 0,
    safeArea: { bottomHeight: 0 },
    /** The window is wide enough for a second column, or is one. */
    isTablet: false,
    /** A frame of any other name is no second column: the host may show its windows in frames. */
    inFrame: window.name === SECOND_COLUMN,
  })

  return {
    globalInfo,
    setEnv: (env: EnvType) => {
      globalInfo.env = env
    },
    setDeviceId: (id: string) => {
      globalInfo.deviceId = id
    },
    setStatusBarHeight: (height: number) => {
      globalInfo.statusBarHeight = height
    },
    setSafeArea: (area: { bottomHeight: number }) => {
      globalInfo.safeArea = area
    },
    setIsTablet: (is: boolean) => {
      globalInfo.isTablet = is
    },
  }
})
