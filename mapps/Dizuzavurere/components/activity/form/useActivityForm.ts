/*
 * Holds what is written of an activity and sends it as a plain save or as a save followed by
 * handing in. Form, cover and publisher choice all feed `validate`, which `send` runs before it
 * gives the chosen entry of `ways` to `submit`. The callback there builds the payload with
 * `writeActivity` and passes it to `useSaving`, whose one instance serves both ways, so an id
 * gained by a first try is reused by the next.
 */
import { computed, reactive, ref, toRef } from 'vue'
import { firstError, useValidation } from 'kit/forms/useValidation'
import { errorResult } from 'kit/submission/deliver'
import type { VolunteerActivity } from '#api/activities'
import { uploadActivityCover } from '#api/uploads'
import { useWritten } from '#components/form/useWritten'
import { toArea } from '#components/picture/senders'
import { usePictures } from '#components/picture/usePictures'
import { publishersOf } from '#components/publish/publishers'
import { useSubmission } from '#useSubmission'
import { useViewer } from '#useViewer'
import { fillForm, rulesOf, writeActivity } from './activityForm'
import { useSaving } from './useSaving'

/**
 * What the viewer writes of an activity, and the two ways to send it.
 *
 * @param activity the one that is edited; without an id a new one
 * @param lesseeId area to which its cover belongs; by default the viewer's
 */
export function useActivityForm(activity: Partial<VolunteerActivity>, lesseeId?: string) {
  const { viewer } = useViewer()
  // The viewer has to be known before this is called, as destructuring a null one throws.
  const { userName: contacts, phone: contactNumber } = viewer.value!
  const form = reactive(
    fillForm(activity.id ? activity : { isRecruit: 1, contacts, contactNumber }),
  )

  const publishers = computed(() => (viewer.value ? publishersOf(viewer.value) : []))
  // Picked once, at setup: a new activity takes the first publisher, an edited one that of the
  // same `createrType`. Without a match it stays undefined, and so does `publisher`.
  const publisherId = ref(
    publishers.value.find(
      ({ createrType }) => !activity.id || createrType === Number(activity.createrType),
    )?.code,
  )
  const publisher = computed(() => publishers.value.find(({ code }) => code === publisherId.value))

  const path = activity.cover || activity.cover_s
  const cover = usePictures(
    lesseeId ? uploadActivityCover(lesseeId) : toArea(uploadActivityCover),
    { before: path ? [{ path }] : [], failure: '活动封面上传失败' },
  )
  const covers = cover.uploads.attachments

  const { errorMessages, validate } = useValidation(form, {
    // Order matters: no attachment asks for a cover, then the picker's own fault is told, and only
    // then does a missing picture count as a failed upload. Passing this lets `send` read
    // `pictures.value[0]`.
    cover: () =>
      firstError([!covers.value.length, '请上传活动封面']) ??
      cover.fault() ??
      firstError([!cover.pictures.value.length, '活动封面上传失败']),
    ...rulesOf(form, () => publisher.value),
  })

  const { isSubmitting, isDone, submit } = useSubmission()
  const isUnsaved = useWritten(form, {
    isSent: isDone,
    // Publisher and cover live outside `form`, so changes to them have to be named here to count.
    more: () => [publisherId.value, covers.value.map(({ preview }) => preview)],
    phone: activity.id ? undefined : toRef(form, 'contactNumber'),
  })
  const saving = useSaving(activity.id)
  const ways = {
    save: {
      confirmMessage: '是否确认保存',
      defaultSuccessMessage: '保存成功',
      sendActivity: saving.save,
    },
    submit: {
      confirmMessage: '是否确认提交',
      defaultSuccessMessage: '提交成功',
      sendActivity: saving.submit,
      wasReceived: saving.isSubmitted,
    },
  }

  function send(way: keyof typeof ways) {
    if (!validate()) return
    const { defaultSuccessMessage, sendActivity, ...rest } = ways[way]
    submit({
      ...rest,
      confirmText: '确定',
      // Looks the publisher up again among those of the viewer handed in here, who may no longer
      // have the chosen one.
      async send(viewer) {
        const current = publishersOf(viewer).find(({ code }) => code === publisherId.value)
        if (!current) return errorResult('请选择发布主体')
        return sendActivity(writeActivity(form, cover.pictures.value[0]!.path!, current))
      },
      successMessage: (msg) => msg || defaultSuccessMessage,
      leaveOnSuccess: true,
    })
  }

  return {
    form,
    errorMessages,
    cover,
    publishers,
    publisher,
    publisherId,
    isBusy: isSubmitting,
    send,
    isUnsaved,
  }
}
