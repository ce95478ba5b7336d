import { createDecipheriv } from 'node:crypto'
import { resolve } from 'node:path'
import { accounts, smsCode } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { findFile } from '../../../files.ts'
import { settings } from '../../../settings.ts'
import {
  approveProfileChanges,
  findUserByPhone,
  findUser,
  usersOf,
  submitProfileChanges,
  registerUser,
  type User,
} from '../../data/users.ts'
import { loginTokens } from '../../data/tokens.ts'
import { saveUpload } from '../../data/uploads.ts'
import { fieldsOf, requireFields, userIdOf, requireSignedFields } from '../../requestFields.ts'
import {
  Rejection,
  RawResponse,
  type MockRequest,
  type Routes,
  type Handler,
} from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const AVATARS_FOLDER = resolve(import.meta.dirname, '../../portraits')

const failure = (msg: string) => ({ status: '500', msg })
const success = (msg: string) => ({ status: '200', msg })

/** Returns the key with which a page can load the user's data again, without a password. */
const loginKeyOf = ({ id }: User) => `us-${id}`

/** Converts a user to the fields of the API. The phone number is encoded as Base64. */
const toApiUser = ({ phone, digest, ...user }: User) => ({
  ...user,
  phone: Buffer.from(phone).toString('base64'),
  password: digest ? '1' : '0',
})

/** Returns the response to a login, with the user's fields next to the status. */
const toLoginResponse = (user: User) => ({
  ...success('登录成功'),
  ...toApiUser(user),
  us: loginKeyOf(user),
})

const isPhoneNumber = (phone: unknown) => /^1\d{10}$/.test(String(phone))

/** Handles a request only if its field `name` contains the right SMS code. */
const requireSmsCode =
  (name: string, handler: Handler): Handler =>
  (request) =>
    fieldsOf(request)[name] === smsCode ? handler(request) : failure('验证码错误')

function loginOrRegister({ edition, form: { phone } }: MockRequest) {
  if (!isPhoneNumber(phone)) return failure('请输入正确的手机号')
  return toLoginResponse(findUserByPhone(edition!, phone) ?? registerUser(edition!, String(phone)))
}

function login({ edition, form: { phone, password } }: MockRequest) {
  const user = findUserByPhone(edition!, phone)
  return user?.digest && user.digest === password
    ? toLoginResponse(user)
    : failure('手机号或密码错误')
}

/** Changes the phone number of the user. If another account has the new number, that account loses it. */
function changePhone(request: MockRequest) {
  const phone = String(request.form.phone)
  const user = findUser(request.edition!, userIdOf(request))
  if (!user) return failure('请先登录')
  if (!isPhoneNumber(phone)) return failure('请输入正确的手机号')
  const formerOwner = findUserByPhone(request.edition!, phone)
  if (formerOwner) formerOwner.phone = ''
  user.phone = phone
  return success('绑定成功')
}

const isDigest = (password: unknown) => /^[0-9a-f]{32}$/.test(String(password))

function setPassword(user: User | undefined, digest: unknown) {
  if (!isDigest(digest)) return new Rejection('密码须以 MD5 摘要发送')
  if (!user) return failure('该手机号未注册')
  user.digest = String(digest)
  return success('密码修改成功，请重新登录')
}

const resetPassword = requireSmsCode('nonce', ({ edition, form: { phone, pass } }) =>
  setPassword(findUserByPhone(edition!, phone), pass),
)

/** Sets a new password. The request needs the old one, or else a phone number with an SMS code. */
function changePassword(request: MockRequest) {
  const { oldPass, newPass } = request.form
  if (oldPass === undefined) return requireFields('phone pass nonce', resetPassword)(request)
  const user = findUser(request.edition!, userIdOf(request))
  return user?.digest === oldPass ? setPassword(user, newPass) : failure('原密码错误')
}

function updateProfile(request: MockRequest) {
  const user = findUser(request.edition!, userIdOf(request))
  if (!user) return failure('请先登录')
  const { username, sex, comment, headimg, background } = request.form as Partial<User>
  user.username = username || user.username
  user.sex = Number(sex ?? user.sex)
  user.comment = comment ?? user.comment
  user.headimg = headimg || user.headimg
  user.background = background ?? user.background
  return success('修改成功')
}

const isUrl = (value: unknown) => /^https?:\/\//.test(String(value))

/** Changes the avatar. Until the new one is approved, only the user sees it. */
function changeAvatar(request: MockRequest) {
  const user = findUser(request.edition!, userIdOf(request))
  if (!user) return failure('请先登录')
  const headimg = String(request.query.headimg)
  if (!isUrl(headimg)) return failure('头像地址无效')
  submitProfileChanges(user, { headimg })
  return success('修改成功')
}

const MAX_NAME_LENGTH = 20
/** `saveProfile` rejects user names that contain this word. */
const RESERVED_NAME = '管理员'

/** Saves the profile from the personal tab. An empty name or avatar doesn't replace the old one. */
function saveProfile(request: MockRequest) {
  const user = findUser(request.edition!, userIdOf(request))
  if (!user) return failure('请先登录')
  const { username, headimg, occupation, hobby, comment } = request.json as Record<string, string>
  if (username!.length > MAX_NAME_LENGTH) {
    return failure(`昵称不能超过${MAX_NAME_LENGTH}个字`)
  }
  if (username!.includes(RESERVED_NAME)) return failure('该昵称已被占用')
  if (headimg && !isUrl(headimg)) return failure('头像地址无效')
  submitProfileChanges(user, { username, headimg })
  Object.assign(user, { occupation, hobby, comment })
  return success('保存成功')
}

/** Logs in with WeChat. The user is always the one with the phone number of the first test account. */
function loginWithWeChat({ edition }: MockRequest) {
  const user = findUserByPhone(edition!, accounts[0]!.phone)
  if (!user) return failure('该手机号未注册')
  return { ...success('登录成功'), data: { id: user.id, us: loginKeyOf(user) } }
}

function getUser({ edition, form: { userId, us } }: MockRequest) {
  const user = findUser(edition!, userId)
  return user && us === loginKeyOf(user) ? toLoginResponse(user) : failure('登录状态已失效')
}

/** Returns the user for a token of the host app. */
const findUserByToken = (edition: Edition, token: unknown) =>
  findUser(edition, /^token-(\w+)$/.exec(String(token))?.[1])

/** Decrypts the field `params` of a login request. The key ends with the last 8 digits of `timeStamp`. */
function decryptParams(params: string, timeStamp: string) {
  const key = settings.VITE_PARAMS_KEY! + timeStamp.slice(-8)
  const decipher = createDecipheriv('aes-192-cbc', key, settings.VITE_PARAMS_OFFSET!)
  return JSON.parse(decipher.update(params, 'base64', 'utf8') + decipher.final('utf8'))
}

/** Logs in a page with a token of the host app. Returns a login token for the page. */
function loginWithAppToken({ edition, form }: MockRequest) {
  let params: { data: { token: string }; siteId: string }
  try {
    params = decryptParams(String(form.params), String(form.timeStamp))
  } catch {
    return new Rejection('参数无法解密')
  }
  if (params.siteId !== edition!.siteId) return new Rejection('站点不符')
  const user = findUserByToken(edition!, params.data?.token)
  return user
    ? { ...success('登录成功'), token: loginTokens.issue({ edition: edition!, userId: user.id }) }
    : failure('登录状态已失效，请重新登录')
}

const sendSmsCode: Handler = ({ form: { phone } }) =>
  isPhoneNumber(phone) ? success('验证码已发送') : failure('请输入正确的手机号')

/** Checks whether a phone number belongs to another user. `isReg` is then 1. */
function checkPhone(request: MockRequest) {
  const owner = findUserByPhone(request.edition!, request.form.phone)
  return { ...success(''), isReg: owner && owner.id !== userIdOf(request) ? 1 : 0 }
}

const MEMBER_API = '/memberapi/api/member'

/** User accounts: logins, profiles, phone numbers and passwords. */
export default {
  [`POST ${MEMBER_API}/sendAuthCode`]: requireSignedFields('phone', sendSmsCode),
  [`POST ${MEMBER_API}/doMLoginOrRegis`]: requireSignedFields(
    'phone authCode',
    requireSmsCode('authCode', loginOrRegister),
  ),
  [`POST ${MEMBER_API}/doMLogin`]: requireSignedFields('phone password', login),
  [`POST ${MEMBER_API}/weChat/mini/program/login`]: requireSignedFields(
    'code appId',
    loginWithWeChat,
  ),
  [`POST ${MEMBER_API}/getInfo`]: requireSignedFields('userId us', getUser),
  [`GET ${MEMBER_API}/ice/auth`]: requireSignedFields('appToken', ({ edition, query }) => {
    const user = findUserByToken(edition!, query.appToken)
    return user ? toLoginResponse(user) : failure('登录状态已失效')
  }),
  [`POST ${MEMBER_API}/userSignOut`]: requireSignedFields('un', () => success('已退出登录')),
  [`POST ${MEMBER_API}/updateInfo`]: requireSignature(updateProfile),
  [`GET ${MEMBER_API}/updateInfo`]: requireSignedFields('headimg', changeAvatar),
  [`POST ${MEMBER_API}/updateUserInfo`]: requireSignedFields(
    'username headimg occupation hobby comment',
    saveProfile,
  ),
  [`POST ${MEMBER_API}/uploadFile`]: requireSignedFields('file', ({ form }) => ({
    ...success('上传成功'),
    url: saveUpload(form.file),
  })),
  [`POST ${MEMBER_API}/doMergeBindCheck`]: requireSignedFields('phone', checkPhone),
  [`POST ${MEMBER_API}/doMergeBindPhone`]: requireSignedFields(
    'phone nonce',
    requireSmsCode('nonce', changePhone),
  ),
  [`POST ${MEMBER_API}/changePhone`]: requireSignedFields(
    'phone nonce',
    requireSmsCode('nonce', changePhone),
  ),
  [`POST ${MEMBER_API}/doChangePass`]: requireSignature(changePassword),
  [`POST ${MEMBER_API}/findBackPasswordByNoice`]: requireSignedFields(
    'phone pass nonce',
    resetPassword,
  ),
  'POST /memberapi/api/mbkt/login': requireSignedFields('timeStamp params', loginWithAppToken),

  /** All accounts, for the login of the mock host. */
  'GET /native/members': ({ edition }) =>
    usersOf(edition!).map((user) => ({ ...toApiUser(user), phoneNum: user.phone })),
  'POST /native/approve'({ edition }) {
    approveProfileChanges(edition!)
    return success('')
  },

  'GET static/portraits/:file': ({ params }) => {
    const file = findFile(AVATARS_FOLDER, params.file!)
    return file && new RawResponse(file.body, file.type)
  },
} satisfies Routes
