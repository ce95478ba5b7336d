/*
 * Joins the draft, the sender and the guard against leaving into one way to publish. Publishing
 * checks the words, makes sure of the circle and only then builds and sends the form; what follows
 * a success differs for new and changed posts. findFault isn't called by publish, so whoever uses
 * both has to ask it first.
 */
import { useWindowLeaveGuard } from 'kit/forms/useLeaveGuard'
import { errorResult } from 'kit/submission/deliver'
import { useSubmission } from 'kit/submission/useSubmission'
import { emitAppEvent } from 'kit/utils/appEvents'
import type { Post } from '#api/posts'
import { notePublished } from '#components/post/published'
import { addClientIntegral } from '#phone'
import { acceptsWords } from '#sensitiveWords'
import { noteHiddenPlace } from './hiddenPlaces'
import type { PostKind } from './kinds'
import { createSender } from './sendPost'
import { usePostDraft } from './usePostDraft'

/**
 * Counted by string length, so '早市真热闹' with its 5 characters just passes as a title.
 */
const [LEAST_TITLE, LEAST_CONTENT] = [5, 7]

/**
 * Writes a post and publishes it once.
 *
 * @param isBegun whether there is more that leaving would lose
 */
export function usePublishing(kind: PostKind, post: Post | undefined, isBegun: () => boolean) {
  const { draft, files, plate, findPlate, written, toForm } = usePostDraft(kind, post)
  const { isSubmitting, isDone, submit } = useSubmission()
  // Made once for the whole form: its memory of lost posts is what keeps a retry from publishing
  // twice.
  const sender = createSender(kind.asJson)

  // Has to be taken before anything is edited, as later states are compared with it.
  const atFirst = written()
  const isUnsaved = () => !isDone.value && (written() !== atFirst || isBegun())
  const { goBack, closeWindow } = useWindowLeaveGuard(isUnsaved)

  /** What people have yet to do. */
  function findFault() {
    const { title, content, activity } = draft
    if (title.length < LEAST_TITLE) return `标题不少于${LEAST_TITLE}个字`
    if (content.length < LEAST_CONTENT) return `内容不少于${LEAST_CONTENT}个字`
    if (kind.hasActivity && !activity) return '未选择活动'
    if (!files.uploads.attachments.value.length) return kind.missingFiles
  }

  async function send() {
    if (!(await acceptsWords(draft.title, draft.content))) return
    // The form is built after the wait, so that it holds the circle just found.
    return (await findPlate()) ? sender.send(toForm()) : errorResult('')
  }

  async function publish() {
    const isPublished = await submit({
      send,
      // Compared as JSON with the form that was lost, so any edit since then makes it differ.
      wasReceived: () => sender.wasReceived(toForm()),
      successMessage: '提交成功',
      leaveOnSuccess: true,
    })
    if (!isPublished) return
    if (draft.place.hidden) noteHiddenPlace(toForm())
    if (post) return emitAppEvent('refreshPersonal')
    notePublished(toForm())
    addClientIntegral('cityposting')
  }

  return { draft, files, plate, isBusy: isSubmitting, findFault, publish, goBack, closeWindow }
}
