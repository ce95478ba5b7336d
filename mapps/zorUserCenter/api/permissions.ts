import type { ApiResponse } from 'kit/api/responses'
import { getPublishedFile, SIGNED_IN_BOTH, userCenterHttp } from '#http'

/** Returns a function that loads a file. The file has no fields if it doesn't exist. */
const file =
  <File extends object>(path: string) =>
  () =>
    getPublishedFile<Partial<File>>(path, {})

/** Named by digests of phone numbers. */
type ByDigest = Record<string, unknown>

/** Digests of phone numbers. */
export const getRbacuserPhone = () => getPublishedFile<string[]>('/json/rbacuser/phone.json', [])

export const getCheckInPermission = file<{ phones?: string[]; pushCardSwitch?: number }>(
  '/json/data/operation/permission2.json',
)

/** Phone numbers in clear. */
export const requestCollaborativeGroupPermissions = file<{ phoneList?: string[] }>(
  '/vndrBrain/pcc/phone/userPhone.json',
)

/** Named by phone numbers in clear. */
export const requestEssaysReviewPermissions = file<Record<string, unknown>>(
  '/json/rbacuser/user.json',
)

export const getUniqueReporter = file<ByDigest>('/json/reporter/unique/reporter.json')

export const checkDepartmentUser = file<ByDigest>(
  '/json/inquiry/inquiry/department_user_mapping.json',
)

export const checkInquiryPermissionser = file<ByDigest>(
  '/json/rbacuser/inquiry_permission_user.json',
)

export const checkPublicOpinionPermissionUser = file<ByDigest>(
  '/json/rbacuser/public_opinion_permission_user.json',
)

export const checkPublicOpinionDepartmentUser = file<ByDigest>(
  '/json/inquiry/public_opinion/department_user_mapping.json',
)

/** Whether somebody may plan: not if `msg` is "false". */
export const checkMenu = (userId: string) =>
  userCenterHttp.post<ApiResponse>('/planningapi/table/checkMenu', { userId }, SIGNED_IN_BOTH)
