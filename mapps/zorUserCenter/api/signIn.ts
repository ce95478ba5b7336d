import type { ApiResponse } from 'kit/api/responses'
import { FORM_HEADERS } from 'kit/http'
import { edition } from '#editions'
import { getPublishedFile, SIGNED, userCenterHttp } from '#http'

/** 1 points, 2 a lottery, 3 a coupon, 4 a cheap purchase, 5 money in the wallet. */
export type AwardType = 1 | 2 | 3 | 4 | 5

/** What signing in brings. Flags are 1 where they hold. */
export interface SignRule {
  /** 1 counts days in a row, 2 all days. */
  continueSignType?: number
  /** 1 a week, 2 a month. */
  signCycleType?: number
  continueSignAward?: number
  continueSignAwardList?: {
    signDays: number
    awardType?: AwardType
    awardIntegralCount?: number
    awardCoinCount?: number
  }[]
  perSignAward?: number
  perSignAwardType?: AwardType
  perSignIntegralCount?: number
  perSignCoinCount?: number
  /** Whether missed days can be made up for, and how many days back. */
  repairSignOpen?: number
  repairSignRangeDays?: number
}

/** An activity in which people sign in daily. */
export interface SignInModel {
  id: string
  /** "personalCenter" marks that of the personal tab. */
  shareInfo?: { sceneList?: { code: string }[] }
  startTime?: string
  /** Empty where none is set. */
  endTime?: string
  ruleInfo?: SignRule
}

/** How far the reader is in it. */
export interface ActivityModel {
  id: string
  /** 1 when they have signed in today. */
  currentSign?: number
  continuityDays?: number
  cumulativeDays?: number
  /** Days on which they did, as "YYYY-MM-DD". */
  cycleList?: { signDateList?: string[] }[]
  currentStartDate?: string
  currentEndDate?: string
}

export const requestPublicIndex = (cloudAppId: string) =>
  getPublishedFile<SignInModel[]>(
    `/sign/activity/${encodeURIComponent(cloudAppId)}/publish/index.json`,
    [],
    { baseUrl: edition.signFiles },
  )

export const getSimpleInfoById = (id: string) =>
  userCenterHttp.post<ApiResponse<ActivityModel>>(
    '/signapi/sign/getSimpleInfoById',
    { id },
    {
      baseUrl: edition.signApi,
      headers: FORM_HEADERS,
      custom: { ...SIGNED.custom, tokens: { token: 'signToken' } },
    },
  )
