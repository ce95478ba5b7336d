import { useAppStore } from '#stores/app'

/**
 * Address of a picture: "/static/…" names one that the app brings along, wherever its folder is
 * published; a full address stays as it is.
 */
export const picture = (path: string) =>
  path.replace(/^\.?\/(?=static\/)/, import.meta.env.BASE_URL)

/** Address of a picture that the edition's server keeps for its mini program. */
export const programPicture = (name: string) =>
  `${useAppStore().appInfo.siteConfig?.SUB_DOMAIN ?? ''}/image/wechat_mini_program/${name}`
