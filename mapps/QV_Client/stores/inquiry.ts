/*
 * Offers the inquiry requests through a shared store that holds no data of its own.
 */
import {
  getAllDepartmentList,
  getContentTypeList,
  getLatestIssueList,
  getMyInquiryList,
  getQaDetailInfo,
  getVdmrAreaList,
  publishVdmrInquiry,
} from '#api/inquiry'
import { defineStore } from '#stores/defineStore'

export const useInquiryStore = defineStore('inquiry', () => ({
  // Pages hold 20 issues unless the caller says otherwise.
  getLatestIssueList: (pageNum: number, pageSize = 20) => getLatestIssueList(pageNum, pageSize),
  getQaDetailInfo,
  getContentTypeList,
  getAllDepartmentList,
  getVdmrAreaList,
  publishVdmrInquiry,
  getMyInquiryList,
}))
