/*
 * Holds a post while it is written and turns it into the form that gets sent. The draft starts
 * from the post to be changed or else from the page's address, while files and circle are kept
 * beside it and joined in only by toForm. The circle may still be loading when the author is done,
 * so findPlate has to succeed before toForm is called for sending.
 */
import { reactive, shallowRef, watch } from 'vue'
import { listOf, recordOf } from 'kit/api/responses'
import { updatePosition, position } from 'kit/host/position'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { usePageQuery } from 'kit/pages'
import { getCircleList, getPlateDetail, type Plate } from '#api/circles'
import type { Post, PostForm } from '#api/posts'
import { usePostFiles } from '#components/upload/usePostFiles'
import type { ChosenActivity } from './choosers/ChooseActive.vue'
import type { ChosenTopic } from './choosers/topics'
import { voteOf, type Vote } from './choosers/votes'
import { isPlaceHidden } from './hiddenPlaces'
import type { PostKind } from './kinds'

/** At first no more than its id may be known. */
export type PostPlate = Pick<Plate, 'id'> & Partial<Plate>

/**
 * What the author writes or chooses, apart from the files and the circle, which have state of
 * their own.
 */
interface Draft {
  title: string
  content: string
  place: { name: string; hidden: boolean }
  topics: ChosenTopic[]
  vote?: Vote
  activity?: ChosenActivity
}

/** What the page's address asks for. */
function readQuery() {
  const query = usePageQuery()
  // The circle can be named in two ways, and interestId wins over plateId. A topic or activity
  // counts only with its id; a name alone is ignored.
  const [topicId, activeId, plateId] = ['topicId', 'activeId', 'interestId'].map(query)
  return {
    topics: topicId ? [{ topicId, topicName: query('topicName') }] : [],
    activity: activeId ? { id: activeId, title: query('activeName') } : undefined,
    plateId: plateId || query('plateId'),
  }
}

/** A post while it is written; `post` is one that gets changed. */
export function usePostDraft(kind: PostKind, post?: Post) {
  const asked = readQuery()
  const draft: Draft = reactive({
    title: post?.title ?? '',
    content: post?.content ?? '',
    place: { name: post?.address ?? '', hidden: Boolean(post && isPlaceHidden(post)) },
    topics: post?.topicInfo ?? asked.topics,
    vote: post && voteOf(post),
    activity: asked.activity,
  })
  const files = usePostFiles(post?.files ?? [])
  const { attachments } = files.uploads

  // An empty plateId in the post also falls back to the one from the address.
  const plateId = post?.plateId || asked.plateId
  const plate = shallowRef<PostPlate | undefined>(plateId ? { id: plateId } : undefined)
  // Nothing waits for the position: toForm takes what is known by then and sends empty coordinates
  // if there is none.
  if (kind.hasPosition) updatePosition()

  // Kept to compare by identity later. Details replace the circle only while it is still this very
  // object, so a circle that the author picks during loading isn't overwritten.
  const initialPlate = plate.value
  if (kind.hasCircle && initialPlate) {
    const { data: details } = retryInBackground(
      useLoad(() => recordOf(getPlateDetail(initialPlate.id))),
    )
    watch(details, (loadedPlate) => {
      if (plate.value === initialPlate) plate.value = loadedPlate
    })
  }

  /** Loads the circle of posts for activities, which isn't in the URL. */
  const { state: plateState, refresh: refreshPlate } = retryInBackground(
    useLoad(async () => {
      // There is nothing to look up here, and findPlate must be able to take that for known, or
      // such posts could never be sent.
      if (!kind.hasActivity || post?.plateId) return null
      const plates = await listOf(getCircleList({ pageNum: 1, pageSize: 100 }))
      // Without a match the circle stays as it was.
      plate.value = plates?.find(({ code }) => code === 'paipai') ?? plate.value
      return plates
    }),
  )
  const isPlateKnown = () => plateState.value === 'ready' || plateState.value === 'empty'

  /** Returns whether the circle of the post is known. If it isn't, tries to load it. */
  async function findPlate() {
    // The state is read again after the wait, because the refresh may have failed, too.
    if (!isPlateKnown()) await refreshPlate()
    return isPlateKnown()
  }

  /** All that would be lost. */
  const written = () =>
    JSON.stringify([
      draft,
      attachments.value.flatMap(({ preview, uploadedFiles }) => [preview, uploadedFiles]),
      kind.hasCircle && plate.value?.id,
    ])

  // Builds the form afresh from the current state at each call. A film with cover k and file v,
  // followed by a picture p, gives the fileIds 'k,v,p'. A vote counts only when it has both a name
  // and options.
  function toForm(): PostForm {
    const { title, content, place, topics, vote, activity } = draft
    // A hidden place holds back the coordinates, which then go out as empty strings, just as when
    // the phone's position isn't known.
    const here = kind.hasPosition && !place.hidden ? position.value : undefined
    return {
      ...(post && { id: post.id }),
      title,
      content,
      fileIds: attachments.value
        .flatMap(({ uploadedFiles }) => uploadedFiles.map(({ id }) => id))
        .join(),
      address: place.name,
      topicList: topics.map(({ topicId }) => topicId).join(),
      isVote: Boolean(vote?.name && vote.optStr),
      voteContent: vote?.name ?? '',
      optionList: vote?.optStr ?? null,
      plateId: plate.value?.id ?? '',
      ...(kind.hasActivity && { activityId: activity?.id }),
      type: 1,
      isOpenComment: post?.isOpenComment ?? 1,
      latitude: here?.latitude ?? '',
      longitude: here?.longitude ?? '',
    }
  }

  return { draft, files, plate, findPlate, written, toForm }
}
