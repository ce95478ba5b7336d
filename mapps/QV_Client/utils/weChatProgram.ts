import { promisify } from 'kit/host'

/** The reader's phone number as WeChat hands it over, sealed; without consent only `errMsg`. */
interface PhoneGrant {
  errMsg: string
  code: string
  encryptedData: string
  iv: string
}

interface OtherProgram {
  appId: string
  /** Its first page when absent. */
  path?: string
  /** Which of its versions: `release`, `trial` or `develop`. */
  envVersion?: string
  /** Hears that it didn't open; also when the reader declines. */
  fail?: (answer: { errMsg: string }) => void
}

/** What the mini program around the page lends it of its own rights. */
interface Program {
  getAccountInfoSync: () => { miniProgram: { appId: string } }
  login: (options: { success: (answer: { code: string }) => void }) => void
  /** Asks the reader, and answers whatever they decide. */
  getPhoneNumber: (options: { complete: (answer: PhoneGrant) => void }) => void
  /** The other one covers the page until the reader comes back. */
  navigateToMiniProgram: (options: OtherProgram) => void
}

/** In a browser, and in programs that lend nothing, some or all of it is missing. */
const program = () => (window as { wx?: Partial<Program> }).wx ?? {}

/** Whether readers can log in by what WeChat knows of them. */
export function offersWeChatLogin() {
  const { getAccountInfoSync, login, getPhoneNumber } = program()
  return !!getAccountInfoSync && !!login && !!getPhoneNumber
}

/** Names the mini program; empty outside of one. */
export const getAppId = () => program().getAccountInfoSync?.().miniProgram.appId ?? ''

/** A code by which servers learn from WeChat who uses the phone. */
export const getLoginCode = async () =>
  (await promisify<{ code: string }>((success) => program().login?.({ success }), 10_000)).code

/** Nothing when the reader declines. */
export async function askForPhone() {
  const grant = await promisify<PhoneGrant>((complete) => program().getPhoneNumber?.({ complete }))
  return grant.errMsg === 'getPhoneNumber:ok' ? grant : undefined
}

/** Whether the page can open other mini programs. */
export const opensPrograms = () => !!program().navigateToMiniProgram

export const openProgram = (other: OtherProgram) => program().navigateToMiniProgram?.(other)
