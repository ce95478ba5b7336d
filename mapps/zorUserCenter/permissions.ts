import { isFileMissing, NOT_FOUND_OR_FORBIDDEN } from 'kit/api/missingFiles'
import { md5 } from 'kit/crypto/md5'
import { withErrorListener, type HttpError, type ResultPair } from 'kit/http'
import * as files from '#api/permissions'
import { edition, type Permission } from '#editions'
import { ownData, type Reader } from '#reader'

type Granted = Partial<Record<Permission, boolean>>

/** Answers nothing when that can't be had and what was known is to stay. */
type Lookup = (reader: Reader & { phoneNum: string }) => Promise<boolean | undefined>

/** For files whose entries are named by digests of phone numbers. */
const listedIn =
  (...reads: (typeof files.getUniqueReporter)[]): Lookup =>
  async ({ phoneNum }) => {
    const answers = await Promise.all(reads.map((read) => read()))
    return answers.some(([file]) => file && md5(phoneNum) in file)
  }

const LOOKUPS: Record<Permission, Lookup> = {
  async staff({ phoneNum }) {
    const [phones] = await files.getRbacuserPhone()
    return Array.isArray(phones) && phones.includes(md5(phoneNum))
  },
  async checkIn({ phoneNum }) {
    const [file] = await files.getCheckInPermission()
    return Number(file?.pushCardSwitch) === 1 && !!file?.phones?.includes(md5(phoneNum))
  },
  async collaboration({ phoneNum }) {
    const [file] = await files.requestCollaborativeGroupPermissions()
    return file && !!file.phoneList?.includes(phoneNum)
  },
  async manuscripts({ phoneNum }) {
    const [file] = await files.requestEssaysReviewPermissions()
    return file && !!String(file[phoneNum] ?? '').trim()
  },
  async planning({ id }) {
    const [answer] = await files.checkMenu(id)
    return !!answer && answer.msg !== 'false'
  },
  reporter: listedIn(files.getUniqueReporter),
  inquiry: listedIn(files.checkInquiryPermissionser),
  inquiryDepartment: listedIn(files.checkDepartmentUser),
  opinion: listedIn(files.checkPublicOpinionPermissionUser, files.checkPublicOpinionDepartmentUser),
}

/** Those that ask for more than a number in clear: the account itself has to have a phone. */
const WITH_PHONE: Permission[] = ['staff', 'checkIn', 'collaboration', 'manuscripts', 'reporter']

function canAsk(name: Permission, { phone, phoneNum }: Reader) {
  if (name === 'planning') return true
  return !!phoneNum && (!!phone || !WITH_PHONE.includes(name))
}

async function lookUp(reader: Reader): Promise<ResultPair<Granted>> {
  const known = permissions.data.value
  const found = await Promise.all(
    edition.permissions.map(async (name) => {
      if (!canAsk(name, reader)) return [name, false]
      const isGranted = await LOOKUPS[name]({ ...reader, phoneNum: reader.phoneNum ?? '' })
      return [name, isGranted ?? known?.[name] ?? false]
    }),
  )
  return [Object.fromEntries(found), undefined]
}

/** What the edition lets whoever reads see. */
export const permissions = ownData(lookUp)

/** Returns an error if a request failed. Until it succeeds, most permissions then count as not granted. */
export async function loadPermissions() {
  let error: HttpError | undefined
  await withErrorListener(permissions.load, (requestError) => {
    if (!isFileMissing(requestError, NOT_FOUND_OR_FORBIDDEN)) error = requestError
  })
  return error
}
