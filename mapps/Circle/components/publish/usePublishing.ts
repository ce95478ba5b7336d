import { getCurrentScope, ref } from 'vue'
import { emit } from 'kit/events'
import { useLeaving } from 'kit/frame/useLeaving'
import { toast } from 'kit/toast'
import { requireUser } from 'kit/user'
import type { Post } from '#api/posts'
import { tellFailure } from 'kit/failures'
import { leave } from '#links'
import { addClientIntegral } from '#phone'
import { acceptsWords } from '#sensitiveWords'
import type { PostKind } from './kinds'
import { createSender } from './sendPost'
import { usePostDraft } from './usePostDraft'

const [LEAST_TITLE, LEAST_CONTENT] = [5, 7]

/** Writes a post and publishes it once: no tap counts from the first one until that has failed. */
export function usePublishing(kind: PostKind, post?: Post) {
  const scope = getCurrentScope()!
  const { draft, files, plate, findPlate, written, toForm } = usePostDraft(kind, post)
  const send = createSender(kind.asJson)
  let plateIsKnown = findPlate()

  const isBusy = ref(false)
  const isPublished = ref(false)
  const atFirst = written()
  const goBack = useLeaving(() => !isPublished.value && written() !== atFirst)

  /** What people have yet to do. */
  function findFault() {
    const { title, content, activity } = draft
    if (!title || !content) return '请填写必填项'
    if (title.length < LEAST_TITLE) return `标题不少于${LEAST_TITLE}个字`
    if (content.length < LEAST_CONTENT) return `内容不少于${LEAST_CONTENT}个字`
    if (kind.hasActivity && !activity) return '未选择活动'
    if (!files.uploads.attachments.value.length) return kind.missingFiles
  }

  /** Tells whether the server has the post. */
  async function sendOnce() {
    if (!(await requireUser()) || !(await acceptsWords(draft.title, draft.content))) return false
    const isKnown = (await plateIsKnown) || (await (plateIsKnown = findPlate()))
    const error = isKnown ? await send(toForm()) : {}
    if (error) tellFailure(error)
    return !error
  }

  async function publish() {
    if (isBusy.value) return
    isBusy.value = true
    isPublished.value = await sendOnce().catch(() => false)
    if (!isPublished.value) return void (isBusy.value = false)
    if (post) emit('refreshPersonal')
    else addClientIntegral('cityposting')
    toast('提交成功')
    setTimeout(() => scope.active && leave(), 1200)
  }

  return { draft, files, plate, isBusy, findFault, publish, goBack }
}
