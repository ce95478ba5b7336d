import { reactive, ref } from 'vue'
import { confirm } from 'kit/confirm'
import { emit } from 'kit/events'
import { useFarewell } from 'kit/frame/useFarewell'
import { useLeaving } from 'kit/frame/useLeaving'
import { toast } from 'kit/toast'
import { requireUser } from 'kit/user'
import { publishPost, type InquiryPost, type NewPost } from '#api/posts'
import type { ChosenTopic } from '#components/topic/TopicSheet.vue'
import { useFiles } from '#components/upload/useFiles'
import { edition } from '#edition'
import { tellFailure } from 'kit/failures'
import { useRequired } from 'kit/required'

/** What a post begins with. */
export interface PostOrigin {
  plateCode: string
  /** The one that gets changed. */
  post?: InquiryPost
  topics: ChosenTopic[]
}

/**
 * A post that somebody writes. It is sent once: no tap counts from the first one until that has
 * failed.
 */
export function usePosting({ plateCode, post, topics }: PostOrigin) {
  const form = reactive({ title: post?.title ?? '', content: post?.content ?? '', topics })
  const files = useFiles(post?.fileList)
  const required = useRequired(form, {
    title: '请输入标题',
    content: '请输入描述',
    topics: '请选择话题',
  })

  const fileIds = () => files.getFilesObj().files.map(({ id }) => id)
  const written = () =>
    JSON.stringify([form, files.uploads.attachments.value.map(({ preview }) => preview)])
  const atFirst = written()

  const state = ref<'writing' | 'sending' | 'published'>('writing')
  const goBack = useLeaving(() => state.value !== 'published' && written() !== atFirst, {
    title: '是否退出编辑',
  })
  const leaveWith = useFarewell(1600)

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

  /** Whether a new post may have been saved: the answer was lost, and nobody can look it up. */
  let isUncertain = false
  const question = () =>
    isUncertain ? '上次提交没有收到答复，帖子可能已经提交成功。是否再次提交' : '是否确认提交'

  /** Tells whether the server has it. */
  async function sendOnce() {
    if (!(await confirm(question()))) return false
    if (plateCode === edition.shareCode && !fileIds().length) {
      toast('请至少传一张照片')
      return false
    }
    if (!(await requireUser())) return false
    const [, error] = await publishPost(toPost())
    if (!error) return true
    isUncertain ||= !post && error.status === undefined
    if (isUncertain && !error.msg) toast('没有收到答复，帖子可能已经提交成功')
    else tellFailure(error)
    return false
  }

  async function publish() {
    if (state.value !== 'writing') return
    state.value = 'sending'
    if (!(await sendOnce())) return void (state.value = 'writing')
    state.value = 'published'
    emit('publishPostSuccess', {})
    leaveWith('发布成功')
  }

  return { plateCode, form, files, ...required, state, publish, goBack }
}
