import type { Answer, ListAnswer, PageQuery } from '#api/answer'
import { practiceHttp } from '#http'

interface TaskFile {
  id?: string
  filePath?: string
  fileName?: string
  /** 1 is a picture. */
  fileType?: number
}

export interface TaskFeedback {
  id: string
  feedbackTitle?: string
  feedbackInfo?: string
  feedbackTime?: string
  orgName?: string
  feedbackImgList?: TaskFile[]
  feedbackAttachList?: TaskFile[]
}

/** An organisation that a task went to. */
export interface TaskSend {
  /** By which its feedback names it. */
  id: string
  orgName?: string
  /** 1 for one that has answered. */
  feedbackStatus?: number
  feedbackList?: TaskFeedback[]
}

/** Work that an organisation hands to others. */
export interface PracticeTask {
  id: string
  title?: string
  content?: string
  contacts?: string
  contactNumber?: string
  serviceType?: string
  endTime?: string
  createTime?: string
  /** 0 goes on. */
  state?: number
  orgName?: string
  creater?: string
  feedbackStatus?: number
  feedbackNum?: number
  sendNum?: number
  imgList?: TaskFile[]
  attachList?: TaskFile[]
  taskSendList?: TaskSend[]
}

/** Tasks belong to who manages an organisation, known by their phone. */
type Managed<Query = object> = Query & { phone: string }
type Tasks = ListAnswer<PracticeTask>

export const getTaskList = (query: Managed<PageQuery>) =>
  practiceHttp.get<Tasks>('/cpcapi/task/list', query)

export const getReceiveTaskList = (query: Managed<PageQuery>) =>
  practiceHttp.get<Tasks>('/cpcapi/task/receivelist', query)

export const getTaskOrgList = (query: Managed<{ keyword: string }>) =>
  practiceHttp.get<ListAnswer<{ id: string; name?: string; orgName?: string }>>(
    '/cpcapi/task/orgList',
    query,
  )

/** Type 1 is a task that the organisation gave, type 2 one that it got. */
export const getTaskDetail = (query: Managed<{ taskId: string; type: number }>) =>
  practiceHttp.get<Answer & PracticeTask>('/cpcapi/task/taskDetail', query)

export const createTask = (
  task: Managed<{
    title: string
    contacts: string
    contactNumber: string
    serviceType: string
    endTime: string
    content: string
    /** Joined by commas. */
    orgIds: string
  }>,
  files: File[],
) => practiceHttp.post<Answer>('/cpcapi/task/createTask', task, { files: { files } })

export const submitTaskFeedback = (
  feedback: Managed<{
    taskId: string
    sendId: string
    feedbackTitle: string
    feedbackInfo: string
  }>,
  files: File[],
) => practiceHttp.post<Answer>('/cpcapi/task/feedback/submit', feedback, { files: { files } })

export const getTaskFeedbackDetail = (query: Managed<{ id: string }>) =>
  practiceHttp.get<Answer & TaskFeedback>('/cpcapi/task/feedback/detail', query)
