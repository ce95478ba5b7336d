/*
 * Serves a page for switching the accounts' roles and alliance membership and for deciding pending
 * reviews. A GET draws it from the current records; a POST first applies the submitted form, then
 * draws it again. Each account and each review has its own form, and the name of the pressed
 * button tells `act` which kind was sent.
 */
import { accounts } from '../../../accounts.ts'
import { Reply, type Call, type Family } from '../../../centre.ts'
import { allies, ally } from '../../records/practice/alliance.ts'
import { become, identities, type Role } from '../../records/practice/people.ts'
import { listReviews, review } from '../../records/practice/reviews.ts'

/**
 * The keys double as checkbox names, by which `act` recognises the chosen roles.
 */
const ROLES: Record<Role, string> = {
  volunteer: '志愿者',
  leader: '服务队队长',
  organisation: '机构管理员',
  centre: '实践中心管理员',
  station: '实践站管理员',
  guestOrganisation: '机构管理员（无发布权限）',
}
/**
 * The position is the membership state: it becomes the option's value and returns to `ally` as a
 * number, so the order matters.
 */
const MEMBERS = ['不是联盟成员', '联盟：待审核', '联盟：已通过', '联盟：未通过']

/**
 * Works in a single pass, so the `&` of an inserted reference isn't replaced again: `<` becomes
 * `&#60;`.
 */
const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

function person({ id, name }: (typeof accounts)[number]) {
  const { org, vt, vtGroup } = identities[id] ?? {}
  // The last four roles depend on one `orgType`, so at most one of them holds; without an `org`
  // none does.
  const is: Record<Role, boolean> = {
    ...{ volunteer: !!vt, leader: !!vtGroup },
    organisation: org?.orgType === 0,
    centre: org?.orgType === 1,
    station: org?.orgType === 3,
    guestOrganisation: org?.orgType === 4,
  }
  // An account without an entry among the allies counts as state 0, the first text in `MEMBERS`.
  const state = allies.find(({ userId }) => userId === id)?.state ?? 0
  const roles = Object.entries(ROLES).map(([role, text]) => {
    const checked = is[role as Role] ? 'checked' : ''
    return `<label><input type="checkbox" name="${role}" ${checked}>${text}</label>`
  })
  const members = MEMBERS.map(
    (text, at) => `<option value="${at}" ${at === state ? 'selected' : ''}>${text}</option>`,
  )
  return `<form method="post"><b>${name}</b>${roles.join('')}
    <select name="member">${members.join('')}</select>
    <button name="person" value="${id}">确定</button></form>`
}

const show = () =>
  new Reply(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>文明实践工作台</title>
  <link rel="icon" href="data:,">
  <style>
    body { max-width: 800px; margin: 0 auto; padding: 24px 16px; color: #1f2329; font: 15px/1.8 sans-serif }
    form { padding: 8px 0; border-bottom: 1px solid #e5e6eb }
    b, label { margin-right: 12px }
  </style>
  <h1>文明实践工作台</h1>
  <h2>身份</h2>
  ${accounts.map(person).join('')}
  <h2>待平台审核</h2>
  ${listReviews()
    .map(
      ({ id, kind, title }) => `<form method="post"><b>${kind}</b>${escape(title)}
    <input name="opinion" placeholder="审核意见">
    <button name="passed" value="${id}">通过</button>
    <button name="rejected" value="${id}">不通过</button></form>`,
    )
    .join('')}
</html>
`,
    'text/html',
  )

function act({ form }: Call) {
  const { passed, rejected, opinion } = form
  if (form.person) {
    const userId = String(form.person)
    // Browsers leave unchecked boxes out of a form, so a field's mere presence means that the role
    // is chosen. With no box checked, `become` gets the id alone.
    become(userId, ...(Object.keys(ROLES) as Role[]).filter((role) => role in form))
    ally(userId, Number(form.member))
  } else review(String(passed ?? rejected), !!passed, String(opinion ?? ''))
  return show()
}

/** Where the civilisation practice's own staff sits, to try by hand what depends on it. */
export default { 'GET practice/desk': show, 'POST practice/desk': act } satisfies Family
