import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { HttpError, ResultPair } from 'kit/http'
import { phonePathOf, type PhoneFile } from 'kit/uploads/phoneFiles'
import { byPages } from '#api/lists'
import { uploadByPhone } from '#api/uploads'
import { practiceHttp } from '#http'

export interface TaskFile {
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
type Tasks = ListResponse<PracticeTask>

export const getTaskList = (query: Managed<PageQuery>) =>
  byPages(practiceHttp.get<Tasks>('/cpcapi/task/list', query))

export const getReceiveTaskList = (query: Managed<PageQuery>) =>
  byPages(practiceHttp.get<Tasks>('/cpcapi/task/receivelist', query))

/** One that can get a task. */
export interface TaskOrganisation {
  id: string
  name?: string
}

export const getTaskOrgList = (query: Managed<{ keyword: string }>) =>
  practiceHttp.get<ListResponse<TaskOrganisation>>('/cpcapi/task/orgList', query)

/** Type 1 is a task that the organisation gave, type 2 one that it got. */
export const getTaskDetail = (query: Managed<{ taskId: string; type: number }>) =>
  practiceHttp.get<ApiResponse & PracticeTask>('/cpcapi/task/taskDetail', query)

type NewTask = Managed<{
  title: string
  contacts: string
  contactNumber: string
  serviceType: string
  endTime: string
  content: string
  /** Joined by commas. */
  orgIds: string
}>

/** Sends a form with its pictures. With some that lie in the phone, it is the phone that sends all of it. */
async function sendForm(
  path: string,
  form: Managed,
  files: PhoneFile[],
): Promise<ResultPair<ApiResponse>> {
  const places = files.flatMap((file) => phonePathOf(file) ?? [])
  if (!places.length) return practiceHttp.post<ApiResponse>(path, form, { files: { files } })
  try {
    return [await uploadByPhone<ApiResponse>(path, 'files', form, places), undefined]
  } catch (error) {
    return [undefined, error as HttpError]
  }
}

/** Hands a task to others. */
export const createTask = (task: NewTask, files: PhoneFile[]) =>
  sendForm('/cpcapi/task/createTask', task, files)

export const submitTaskFeedback = (
  feedback: Managed<{
    taskId: string
    sendId: string
    feedbackTitle: string
    feedbackInfo: string
  }>,
  files: PhoneFile[],
) => sendForm('/cpcapi/task/feedback/submit', feedback, files)

export const getTaskFeedbackDetail = (query: Managed<{ id: string }>) =>
  practiceHttp.get<ApiResponse & TaskFeedback>('/cpcapi/task/feedback/detail', query)
