import { accounts } from '../../accounts.ts'
import type { Fields } from '../../fields.ts'
import { allies, ally } from '../data/practice/alliance.ts'
import { become, identities, type Role } from '../data/practice/people.ts'
import { escape } from '../html.ts'

const ROLES: Record<Role, string> = {
  volunteer: '志愿者',
  leader: '服务队队长',
  organisation: '机构管理员',
  centre: '实践中心管理员',
  station: '实践站管理员',
  guestOrganisation: '机构管理员（无发布权限）',
}
const MEMBERS = ['不是联盟成员', '联盟：待审核', '联盟：已通过', '联盟：未通过']

function person({ id, name }: (typeof accounts)[number]) {
  const { org, vt, vtGroup } = identities[id] ?? {}
  const is: Record<Role, boolean> = {
    volunteer: !!vt,
    leader: !!vtGroup,
    organisation: org?.orgType === 0,
    centre: org?.orgType === 1,
    station: org?.orgType === 3,
    guestOrganisation: org?.orgType === 4,
  }
  const state = allies.find(({ userId }) => userId === id)?.state ?? 0
  const roles = Object.entries(ROLES).map(([role, text]) => {
    const checked = is[role as Role] ? 'checked' : ''
    return `<label><input type="checkbox" name="${role}" ${checked}>${text}</label>`
  })
  const members = MEMBERS.map(
    (text, at) => `<option value="${at}" ${at === state ? 'selected' : ''}>${text}</option>`,
  )
  return `<article><form method="post"><b>${escape(name)}</b><p>${roles.join('')}</p>
    <select name="member" aria-label="联盟">${members.join('')}</select>
    <button name="person" value="${id}">确定</button></form></article>`
}

/** Who the phone owners are to the civilisation practice, to try by hand what depends on it. */
export const showIdentities = () => `<h2>在文明实践里的身份</h2>${accounts.map(person).join('')}`

export function changeIdentity(form: Fields) {
  const userId = String(form.person)
  become(userId, ...(Object.keys(ROLES) as Role[]).filter((role) => role in form))
  ally(userId, Number(form.member))
}
