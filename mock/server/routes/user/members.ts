import { createDecipheriv } from 'node:crypto'
import { resolve } from 'node:path'
import { accounts, smsCode } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { findFile } from '../../../files.ts'
import { settings } from '../../../settings.ts'
import {
  approveAll,
  findByPhone,
  findMember,
  membersOf,
  propose,
  register,
  type Member,
} from '../../data/members.ts'
import { loginTokens } from '../../data/tokens.ts'
import { keepFile } from '../../data/uploads.ts'
import { asked, needs, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, Reply, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

const PORTRAITS = resolve(import.meta.dirname, '../../portraits')

const failed = (msg: string) => ({ status: '500', msg })
const done = (msg: string) => ({ status: '200', msg })

/** Opens a member's record in place of a password. */
const keyOf = ({ id }: Member) => `us-${id}`

/** A member as others may know them, with the phone disguised. */
const toRecord = ({ phone, digest, ...member }: Member) => ({
  ...member,
  phone: Buffer.from(phone).toString('base64'),
  password: digest ? '1' : '0',
})

/** The record lies beside the status. */
const toAnswer = (member: Member) => ({
  ...done('登录成功'),
  ...toRecord(member),
  us: keyOf(member),
})

const isPhone = (phone: unknown) => /^1\d{10}$/.test(String(phone))

/** Lets a call through whose SMS code is right, by whatever name it travels. */
const withCode =
  (name: string, handler: Handler): Handler =>
  (call) =>
    asked(call)[name] === smsCode ? handler(call) : failed('验证码错误')

function loginOrRegister({ site, form: { phone } }: Call) {
  if (!isPhone(phone)) return failed('请输入正确的手机号')
  return toAnswer(findByPhone(site!, phone) ?? register(site!, String(phone)))
}

function login({ site, form: { phone, password } }: Call) {
  const member = findByPhone(site!, phone)
  return member?.digest && member.digest === password
    ? toAnswer(member)
    : failed('手机号或密码错误')
}

/** Attaches a phone to whoever calls; another account that had it loses it. */
function takePhone(call: Call) {
  const phone = String(call.form.phone)
  const member = findMember(call.site!, readerOf(call))
  if (!member) return failed('请先登录')
  if (!isPhone(phone)) return failed('请输入正确的手机号')
  const former = findByPhone(call.site!, phone)
  if (former) former.phone = ''
  member.phone = phone
  return done('绑定成功')
}

const isDigest = (password: unknown) => /^[0-9a-f]{32}$/.test(String(password))

function setPassword(member: Member | undefined, digest: unknown) {
  if (!isDigest(digest)) return new Refusal('密码须以 MD5 摘要发送')
  if (!member) return failed('该手机号未注册')
  member.digest = String(digest)
  return done('密码修改成功，请重新登录')
}

const setForgotten = withCode('nonce', ({ site, form: { phone, pass } }) =>
  setPassword(findByPhone(site!, phone), pass),
)

/** Changes a password by the old one, or sets it by an SMS code. */
function changePassword(call: Call) {
  const { oldPass, newPass } = call.form
  if (oldPass === undefined) return needs('phone pass nonce', setForgotten)(call)
  const member = findMember(call.site!, readerOf(call))
  return member?.digest === oldPass ? setPassword(member, newPass) : failed('原密码错误')
}

function updateProfile(call: Call) {
  const member = findMember(call.site!, readerOf(call))
  if (!member) return failed('请先登录')
  const { username, sex, comment, headimg, background } = call.form as Partial<Member>
  member.username = username || member.username
  member.sex = Number(sex ?? member.sex)
  member.comment = comment ?? member.comment
  member.headimg = headimg || member.headimg
  member.background = background ?? member.background
  return done('修改成功')
}

const isAddress = (text: unknown) => /^https?:\/\//.test(String(text))

/** Changes a portrait, as the host app asks for a page. */
function changePortrait(call: Call) {
  const member = findMember(call.site!, readerOf(call))
  if (!member) return failed('请先登录')
  const headimg = String(call.query.headimg)
  if (!isAddress(headimg)) return failed('头像地址无效')
  propose(member, { headimg })
  return done('修改成功')
}

/** Longest name that fits, and one that nobody gets. */
const NAME = 20
const TAKEN = '管理员'

/** Changes all that the personal tab lets people say about themselves; what comes empty is empty. */
function completeProfile(call: Call) {
  const member = findMember(call.site!, readerOf(call))
  if (!member) return failed('请先登录')
  const { username, headimg, occupation, hobby, comment } = call.json as Record<string, string>
  if (username!.length > NAME) return failed(`昵称不能超过${NAME}个字`)
  if (username!.includes(TAKEN)) return failed('该昵称已被占用')
  if (headimg && !isAddress(headimg)) return failed('头像地址无效')
  propose(member, { username, headimg })
  Object.assign(member, { occupation, hobby, comment })
  return done('保存成功')
}

/** WeChat vouches for a phone: here it is always the same one. */
function loginByWeChat({ site }: Call) {
  const member = findByPhone(site!, accounts[0]!.phone)
  if (!member) return failed('该手机号未注册')
  return { ...done('登录成功'), data: { id: member.id, us: keyOf(member) } }
}

function tellMember({ site, form: { userId, us } }: Call) {
  const member = findMember(site!, userId)
  return member && us === keyOf(member) ? toAnswer(member) : failed('登录状态已失效')
}

/** Whom a phone's own token stands for. */
const findByToken = (site: Edition, token: unknown) =>
  findMember(site, /^token-(\w+)$/.exec(String(token))?.[1])

/** What a page enciphered with a key that the time is part of. */
function decipher(params: string, timeStamp: string) {
  const key = settings.VITE_PARAMS_KEY! + timeStamp.slice(-8)
  const cipher = createDecipheriv('aes-192-cbc', key, settings.VITE_PARAMS_OFFSET!)
  return JSON.parse(cipher.update(params, 'base64', 'utf8') + cipher.final('utf8'))
}

/** Exchanges the token that a phone has for its user against one for this page's logins. */
function loginByApp({ site, form }: Call) {
  let params: { data: { token: string }; siteId: string }
  try {
    params = decipher(String(form.params), String(form.timeStamp))
  } catch {
    return new Refusal('参数无法解密')
  }
  if (params.siteId !== site!.siteId) return new Refusal('站点不符')
  const member = findByToken(site!, params.data?.token)
  return member
    ? { ...done('登录成功'), token: loginTokens.give({ site: site!, userId: member.id }) }
    : failed('登录状态已失效，请重新登录')
}

const sendCode: Handler = ({ form: { phone } }) =>
  isPhone(phone) ? done('验证码已发送') : failed('请输入正确的手机号')

/** Whether a phone belongs to somebody else. */
function checkPhone(call: Call) {
  const owner = findByPhone(call.site!, call.form.phone)
  return { ...done(''), isReg: owner && owner.id !== readerOf(call) ? 1 : 0 }
}

const MEMBER = '/memberapi/api/member'

/** Who people are: logins, profiles, phones and passwords. */
export default {
  [`POST ${MEMBER}/sendAuthCode`]: signedWith('phone', sendCode),
  [`POST ${MEMBER}/doMLoginOrRegis`]: signedWith(
    'phone authCode',
    withCode('authCode', loginOrRegister),
  ),
  [`POST ${MEMBER}/doMLogin`]: signedWith('phone password', login),
  [`POST ${MEMBER}/weChat/mini/program/login`]: signedWith('code appId', loginByWeChat),
  [`POST ${MEMBER}/getInfo`]: signedWith('userId us', tellMember),
  [`GET ${MEMBER}/ice/auth`]: signedWith('appToken', ({ site, query }) => {
    const member = findByToken(site!, query.appToken)
    return member ? toAnswer(member) : failed('登录状态已失效')
  }),
  [`POST ${MEMBER}/userSignOut`]: signedWith('un', () => done('已退出登录')),
  [`POST ${MEMBER}/updateInfo`]: signed(updateProfile),
  [`GET ${MEMBER}/updateInfo`]: signedWith('headimg', changePortrait),
  [`POST ${MEMBER}/updateUserInfo`]: signedWith(
    'username headimg occupation hobby comment',
    completeProfile,
  ),
  [`POST ${MEMBER}/uploadFile`]: signedWith('file', ({ form }) => ({
    ...done('上传成功'),
    url: keepFile(form.file),
  })),
  [`POST ${MEMBER}/doMergeBindCheck`]: signedWith('phone', checkPhone),
  [`POST ${MEMBER}/doMergeBindPhone`]: signedWith('phone nonce', withCode('nonce', takePhone)),
  [`POST ${MEMBER}/changePhone`]: signedWith('phone nonce', withCode('nonce', takePhone)),
  [`POST ${MEMBER}/doChangePass`]: signed(changePassword),
  [`POST ${MEMBER}/findBackPasswordByNoice`]: signedWith('phone pass nonce', setForgotten),
  'POST /memberapi/api/mbkt/login': signedWith('timeStamp params', loginByApp),

  /** Whoever holds the phone may log in as anybody. */
  'GET /native/members': ({ site }) =>
    membersOf(site!).map((member) => ({ ...toRecord(member), phoneNum: member.phone })),
  'POST /native/approve'({ site }) {
    approveAll(site!)
    return done('')
  },

  'GET static/portraits/:file': ({ params }) => {
    const file = findFile(PORTRAITS, params.file!)
    return file && new Reply(file.body, file.type)
  },
} satisfies Family
