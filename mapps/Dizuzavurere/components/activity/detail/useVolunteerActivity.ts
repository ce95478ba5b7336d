/*
 * Brings together the activity named in the page's query, the viewer and the viewer's enrolment.
 * The query only asks for the publisher's view; `leads` grants it once both activity and viewer
 * are known. The enrolment needs the viewer's volunteer id, so it is a record of its own, and the
 * activity's `enterState` serves until it is ready.
 */
import { computed } from 'vue'
import { flatRecordOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { usePageQuery } from 'kit/pages'
import { user } from 'kit/user'
import { queryActivityDetail } from '#api/activities'
import { isEnter } from '#api/signing'
import { APPROVED } from '#components/review/reviews'
import { useRecord } from '#useRecord'
import { useViewer } from '#useViewer'
import { leads, type ActivityView } from './activities'

/** The activity that a page was opened for, and how the viewer stands to it. */
export function useVolunteerActivity() {
  const query = usePageQuery()
  const id = query('id') || query('activityId')
  const source = query('source') || query('tag')
  const isForPublisher = query('fromMe') === '1' || source === 'my'
  const isForParticipant = query('fromMySignUp') === '1' || source === 'mySignUp'

  const { viewer, state: viewerState, readViewer } = useViewer()
  const volunteerId = () => viewer.value?.volunteerId
  const record = useRecord(async () => (id ? flatRecordOf(queryActivityDetail(id)) : null))
  const enrolment = retryInBackground(
    useRecord(async () => {
      const own = volunteerId()
      // Without a volunteer id, or when the page was opened for the publisher, nothing is
      // requested.
      return own && !isForPublisher
        ? flatRecordOf(isEnter({ activityId: id, volunteerId: own }))
        : null
    }, volunteerId),
  )

  const view = computed((): ActivityView => {
    const activity = record.data.value
    if (isForPublisher) {
      return activity && viewer.value && leads(viewer.value, activity) ? 'publisher' : 'public'
    }
    return isForParticipant ? 'participant' : 'public'
  })

  /** The viewer's enrolment: none, pending, approved or rejected. What records say to guests isn't theirs. */
  const enterState = computed(() => {
    const known = user.value.id ? Number(record.data.value?.enterState ?? 0) : 0
    if (enrolment.state.value !== 'ready') return known
    const { enterState, isEnter } = enrolment.data.value!
    // An explicit `enterState` wins. Without one, `isEnter` 1 gives what the activity said, or
    // APPROVED if that was 0; `isEnter` 0 gives 0.
    return Number(enterState ?? (Number(isEnter) ? known || APPROVED : 0))
  })

  /** Who comes to lead it first has to be known. */
  const state = computed(() => {
    // Until the viewer is known, `view` would be 'public' for a publisher too, so the viewer's
    // state is passed on instead of 'ready'.
    const isWaiting = isForPublisher && record.state.value === 'ready' && !viewer.value
    return isWaiting ? viewerState.value : record.state.value
  })

  async function load() {
    // Not awaited: the promise covers the activity and the enrolment only.
    if (viewerState.value === 'failed') readViewer()
    await Promise.all([record.refresh(), enrolment.refresh()])
  }

  return { activity: record.data, state, view, enterState, viewer, viewerState, load }
}
