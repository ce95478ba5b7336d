import type { Channel } from '#api/channels'
import type { CpcUserInfo } from '#api/practice'

interface Person {
  /** Whether somebody is logged in. */
  isKnown: boolean
  /** What they are on the platform; nothing as long as that isn't known. */
  info?: CpcUserInfo
}

/** Organisations of this type take no part. */
const GUEST = 4

const isActive = ({ org }: CpcUserInfo) => !!org && Number(org.orgType ?? 0) !== GUEST
const isTeam = (info: CpcUserInfo) => !!info.vtGroup || isActive(info)

/** For whom a service is, by its alias. All others are for everybody. */
const RULES: Record<string, (info: CpcUserInfo, isKnown: boolean) => boolean> = {
  wish_info: ({ vt }) => !!vt,
  wish_apply: ({ vt }) => !vt,
  wish_activity: ({ vt }) => !!vt,
  activity_recruit: isTeam,
  activity_show: isTeam,
  wish_team: ({ vtGroup }) => !!vtGroup,
  wisher: ({ org }) => !!org,
  order_or_dispatch: ({ vt }) => !!vt,
  push_order: (info, isKnown) => isKnown && (isTeam(info) || !!info.vt),
  dispatch_order: (info, isKnown) => isKnown && isTeam(info),
  commentary_order: ({ org }, isKnown) => isKnown && Number(org?.isParty) === 1,
  practical_task: (info, isKnown) => isKnown && isActive(info),
  sign: ({ vt }, isKnown) => isKnown || !vt,
}

/** The services that fit somebody, in the order that editors gave them. */
export const servicesFor = (items: Channel[], { isKnown, info }: Person) =>
  items
    .filter(({ isshow, alias }) => {
      const name = alias?.trim()
      if (Number(isshow) !== 1 || !name) return false
      const rule = RULES[name]
      return !rule || (!!info && rule(info, isKnown))
    })
    .sort((one, other) => (Number(one.sort) || 0) - (Number(other.sort) || 0))
