import { flatRecordOf } from 'kit/api/responses'
import { firstError } from 'kit/forms/useValidation'
import { formatTime } from 'kit/utils/format'
import {
  queryActivityDetail,
  type ActivityWriteParams,
  type VolunteerActivity,
} from '#api/activities'
import type { Publisher } from '#components/publish/publishers'
import { regionOf } from '#components/region/regions'
import { getDictionaryName } from '#dictionary'
import { readTime } from '#times'

/** Loads an activity to edit, with the name of its type. `null` if it doesn't exist, `undefined` after an error. */
export async function readActivity(id: string) {
  const activity = await flatRecordOf(queryActivityDetail(id))
  if (!activity) return activity
  const typeName = await getDictionaryName('RECRUIT', activity.type)
  // Without a name, the form would ask the user to select the type again.
  if (typeName === undefined && !activity.typeName) return
  activity.typeName = typeName || activity.typeName
  return activity
}

/** A time as the form has it; empty for none. */
export const minuteOf = (time?: string) => formatTime(readTime(time), 'YYYY-MM-DD HH:mm')

/** What people fill in. Times are texts to the minute, which also compare as such. */
export function fillForm(activity: Partial<VolunteerActivity>) {
  const { title = '', type = '', typeName = '', target = '', introduce = '', post = '' } = activity
  const { contacts = '', contactNumber = '', address = '', placeName = '' } = activity
  const { latitude = '', longitude = '' } = activity
  return {
    title,
    type: String(type),
    typeName,
    target,
    introduce,
    post,
    contacts,
    contactNumber,
    isRecruit: Number(activity.isRecruit) === 1,
    start: minuteOf(activity.startTime),
    end: minuteOf(activity.endTime),
    recruitStart: minuteOf(activity.recruitStartTime),
    recruitEnd: minuteOf(activity.recruitEndTime),
    recruitNum: String(activity.recruitNum || ''),
    region: regionOf(activity),
    address,
    /** Where volunteers sign in. */
    place: { name: placeName, latitude: String(latitude), longitude: String(longitude) },
  }
}
export type ActivityForm = ReturnType<typeof fillForm>

/** What may be missing or wrong, in the order in which people are told. */
export const rulesOf = (form: ActivityForm, publisher: () => Publisher | undefined) => ({
  title: '请输入活动标题',
  type: '请选择活动类型',
  target: '请输入服务对象',
  start: '请选择活动开始时间',
  end: () =>
    firstError(
      [!form.end, '请选择活动结束时间'],
      [form.start > form.end, '活动开始时间不能晚于结束时间'],
    ),
  publisher: () => firstError([!publisher(), '请选择发布主体']),
  contacts: '请输入活动负责人',
  contactNumber: '请输入联系电话',
  region: '请选择所在区域',
  ...recruitingRulesOf(form),
})

const recruitingRulesOf = (form: ActivityForm) => ({
  recruitStart: () => firstError([form.isRecruit && !form.recruitStart, '请选择招募开始时间']),
  recruitEnd: () =>
    form.isRecruit
      ? firstError(
          [!form.recruitEnd, '请选择招募结束时间'],
          [form.recruitEnd > form.end, '招募结束时间不能晚于活动结束时间'],
          [form.recruitEnd < form.start, '招募结束时间不能早于活动开始时间'],
        )
      : undefined,
  recruitNum: () =>
    form.isRecruit
      ? firstError(
          [!form.recruitNum, '请输入招募人数'],
          [!(Number(form.recruitNum) >= 1), '招募人数不能小于1'],
        )
      : undefined,
  place: () => firstError([form.isRecruit && !form.place.name, '请输入签到位置']),
})

const withSeconds = (minute: string) => `${minute}:00`

/** A form without faults, as the platform takes it. */
export function writeActivity(
  form: ActivityForm,
  cover: string,
  { id: orgId, name: orgName, createrType, managerId, managerName }: Publisher,
): ActivityWriteParams {
  const { title, type, target, contacts, contactNumber, introduce, address, region, place } = form
  return {
    title,
    type,
    target,
    contacts,
    contactNumber,
    address,
    cover,
    introduce: introduce.trim(),
    startTimeStr: withSeconds(form.start),
    endTimeStr: withSeconds(form.end),
    ...region?.region,
    regionLevel: String(region?.level ?? 0),
    createrType: String(createrType),
    managerId,
    managerName,
    orgId,
    orgName,
    placeName: place.name,
    latitude: place.latitude,
    longitude: place.longitude,
    isRecruit: form.isRecruit ? 1 : 0,
    ...(form.isRecruit && {
      recruitStartTimeStr: withSeconds(form.recruitStart),
      recruitEndTimeStr: withSeconds(form.recruitEnd),
      recruitNum: Number(form.recruitNum),
      post: form.post,
    }),
  }
}
