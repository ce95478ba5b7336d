import { useAppStore } from '#stores/app'

export { staticUrl } from 'kit/images/staticUrl'

/** Address of a picture that the edition's server keeps for its mini program. */
export const programPicture = (name: string) =>
  `${useAppStore().appInfo.siteConfig?.SUB_DOMAIN ?? ''}/image/wechat_mini_program/${name}`
