/*
 * Holds the form for a new post, or for changing the one given as `post`, and publishes it. A
 * serialized snapshot of the starting content serves as baseline: leaving is guarded while the
 * current content differs from it and nothing has been published. `publish` doesn't validate the
 * fields, so `check` belongs before it.
 */
import { reactive } from 'vue'
import { useLeaveGuard } from 'kit/forms/useLeaveGuard'
import { useValidation } from 'kit/forms/useValidation'
import { errorResult } from 'kit/submission/deliver'
import { useSubmission } from 'kit/submission/useSubmission'
import { emitAppEvent } from 'kit/utils/appEvents'
import { publishPost, type InquiryPost, type NewPost } from '#api/posts'
import type { ChosenTopic } from '#components/topic/TopicSheet.vue'
import { useFiles } from '#components/upload/useFiles'

/** What a post begins with. */
export interface PostOrigin {
  plateCode: string
  /** The one that gets changed. */
  post?: InquiryPost
  topics: ChosenTopic[]
}

/** A post that somebody writes. */
export function usePosting({ plateCode, post, topics }: PostOrigin) {
  const form = reactive({ title: post?.title ?? '', content: post?.content ?? '', topics })
  const files = useFiles(post?.fileList)
  const { errorMessages, touch, validateFields } = useValidation(form, {
    title: '请输入标题',
    content: '请输入描述',
    topics: '请选择话题',
  })
  const { isSubmitting, isDone, submit } = useSubmission({ leaveDelay: 1600 })

  const fileIds = () => files.getFilesObj().files.map(({ id }) => id)
  // Attachments are compared by their previews in order, so adding or removing one counts as a
  // change, and undoing an edit makes the form unchanged again.
  const written = () =>
    JSON.stringify([form, files.uploads.attachments.value.map(({ preview }) => preview)])
  let initialContent = written()
  const isChanged = () => written() !== initialContent
  const goBack = useLeaveGuard(() => !isDone.value && isChanged(), { title: '是否退出编辑' })

  /** Selects the topics that the post starts with, unless the user has already selected one. */
  function preselectTopics(initialTopics: ChosenTopic[]) {
    if (form.topics.length) return
    // Has to be read before the topics are assigned, or the preselection itself would count as the
    // user's change. If something was already written, the old baseline stays, so that the guard
    // still notices it.
    const wasChanged = isChanged()
    form.topics = initialTopics
    if (!wasChanged) initialContent = written()
  }

  // The `id` is present only when an existing post is changed; that post's address is carried
  // over, as the form has no field for it.
  const toPost = (): NewPost => ({
    ...(post && { id: post.id }),
    plateCode,
    title: form.title.trim(),
    content: form.content.trim(),
    address: post?.address ?? '',
    fileIds: fileIds().join(','),
    topicIds: form.topics.map(({ id }) => id).join(','),
    topicName: form.topics.map(({ title }) => title).join(','),
  })

  const needsPicture = plateCode === import.meta.env.VITE_INQUIRY_SHARE_PLATE

  async function publish() {
    const isPublished = await submit({
      confirmMessage: '是否确认提交',
      // Where a picture is required, its absence is reported as a failed result, and no request to
      // publish goes out.
      send: async () =>
        needsPicture && !fileIds().length ? errorResult('请至少传一张照片') : publishPost(toPost()),
      warnBeforeRetry: !post,
      successMessage: '发布成功，请等待审核',
      leaveOnSuccess: true,
    })
    if (isPublished) emitAppEvent('publishPostSuccess', {})
  }

  return {
    plateCode,
    form,
    files,
    errorMessages,
    visit: touch,
    preselectTopics,
    check: validateFields,
    isBusy: isSubmitting,
    publish,
    goBack,
  }
}
