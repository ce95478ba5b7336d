import { accounts } from '../../accounts.ts'
import { allianceMembers, setMembership } from '../data/practice/alliance.ts'
import { identities, setRoles, type Role } from '../data/practice/people.ts'
import { escapeHtml } from '../html.ts'
import type { Fields } from '../requestBody.ts'

const ROLE_LABELS: Record<Role, string> = {
  volunteer: '志愿者',
  leader: '服务队队长',
  organisation: '机构管理员',
  centre: '实践中心管理员',
  station: '实践站管理员',
  guestOrganisation: '机构管理员（无发布权限）',
}
/** Labels for the states 0 to 3 of a user's membership in the love alliance. */
const MEMBERSHIP_LABELS = ['不是联盟成员', '联盟：待审核', '联盟：已通过', '联盟：未通过']

function renderIdentityForm({ id, name }: (typeof accounts)[number]) {
  const { org, vt, vtGroup } = identities[id] ?? {}
  const hasRole: Record<Role, boolean> = {
    volunteer: !!vt,
    leader: !!vtGroup,
    organisation: org?.orgType === 0,
    centre: org?.orgType === 1,
    station: org?.orgType === 3,
    guestOrganisation: org?.orgType === 4,
  }
  const state = allianceMembers.find(({ userId }) => userId === id)?.state ?? 0
  const roleCheckboxes = Object.entries(ROLE_LABELS).map(([role, text]) => {
    const checked = hasRole[role as Role] ? 'checked' : ''
    return `<label><input type="checkbox" name="${role}" ${checked}>${text}</label>`
  })
  const membershipOptions = MEMBERSHIP_LABELS.map(
    (text, option) =>
      `<option value="${option}" ${option === state ? 'selected' : ''}>${text}</option>`,
  )
  return `<article><form method="post"><b>${escapeHtml(name)}</b><p>${roleCheckboxes.join('')}</p>
    <select name="membership" aria-label="联盟">${membershipOptions.join('')}</select>
    <button name="userId" value="${id}">确定</button></form></article>`
}

/**
 * Renders a form for each test account, in which developers change its roles in the mini-app `Dizuzavurere`.
 */
export const renderIdentities = () =>
  `<h2>在文明实践里的身份</h2>${accounts.map(renderIdentityForm).join('')}`

/** Saves the roles and the membership that were sent with one of the forms. */
export function saveIdentity(form: Fields) {
  const userId = String(form.userId)
  setRoles(userId, ...(Object.keys(ROLE_LABELS) as Role[]).filter((role) => role in form))
  setMembership(userId, Number(form.membership))
}
