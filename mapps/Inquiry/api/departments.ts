import type { ApiResponse } from 'kit/api/responses'
import { inquiryHttp } from '#http'

export interface Department {
  id: string
  name: string
  /** 0 is a county or district, 1 a department; others aren't listed. */
  type?: number
  /** Higher ones come first. */
  sort: number
}

/** Shown as the server writes them. */
export interface DepartmentReplyStats {
  deptName: string
  assignQty: number
  answerQty: number
  answerRatio: string
}

interface DepartmentRankRow {
  id: string
  department: string
  handleNum: number
  finishNum: number
  responseRate: string
  satisfyRate: string
}

/** The month, the quarter and the year, as the ranking numbers them. */
export type Period = 1 | 2 | 4

export const getAllDepartment = () =>
  inquiryHttp.get<ApiResponse<Department[]>>('/commonapi/department/getAllDepartment')

export const getDepartmentReplyStatistics = (deptId: string) =>
  inquiryHttp.get<ApiResponse<DepartmentReplyStats>>(
    '/commonapi/leaderboard/inquiryStatsByDeptId',
    {
      deptId,
    },
  )

export const getRankList = (dataType: Period) =>
  inquiryHttp.post<ApiResponse<DepartmentRankRow[]>>(
    '/commonapi/content/getDepartmentCaseHandleCount',
    {
      dataType,
    },
  )
