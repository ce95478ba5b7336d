/*
 * Keeps the list of activities that viewers can join and opens their pages. The published file and
 * the room's messages both feed `useOffered`; the ids that come out are copied to `liveStore`,
 * where `joinActivity` looks before it opens anything. Clicks on chat items take the same path, so
 * an old notice can't open an activity that has been withdrawn.
 */
import { computed, watch } from 'vue'
import { toast } from 'kit/ui/toast'
import { noticeOf, onMessage } from '#channel/messages'
import { hear } from '#events'
import { getFileList } from '#http'
import { liveStore } from '#liveStore'
import { openNewWindow } from '#windows'
import { useOffered } from './useOffered'

/** A vote, sign-up, draw, survey or quiz, on a page of its own. */
export interface LiveActivity {
  id: string
  /** 1 vote, 2 sign-up, 3 draw, 5 survey, 6 quiz. */
  activityType?: number
  activityName?: string
  activityCoverImg?: string
  url?: string
}

interface ActivityNotice {
  activityId: string
  type: number
  name: string
  coverImg: string
  url: string
}

/**
 * Types of chat items that a click treats as activities; others are ignored here.
 */
const NOTICES = [5, 6, 7, 10, 11]

/** Opens an activity's page, unless the producer has withdrawn it. */
export function joinActivity({ id, url }: Partial<LiveActivity>, refusal = '活动已下线') {
  // The store holds ids as texts, so a number must be converted or it would never match.
  if (id && url && liveStore.activityListData.includes(String(id))) openNewWindow(url)
  else toast(refusal)
}

/** What the producer has viewers join. */
export function useActivities() {
  const { liveConfigData, liveDetail } = liveStore
  const { rows, ids, load, hearOf, showOne, ...offered } = useOffered({
    ask: () => getFileList<LiveActivity>(liveDetail!.staticData.LIVE_ACTIVITY, true),
    idOf: ({ id }) => id,
  })
  watch(ids, (known) => {
    liveStore.activityListData = known
  })

  onMessage('activity', (notice, time, isLate) => {
    const { activityId: id, type, name, coverImg, url } = noticeOf<ActivityNotice>(notice)
    // Without an id there is nothing to add or remove, so the file is read again.
    if (!id) return load()
    const isOn = notice.delFlag !== 0
    const row = { id, activityType: type, activityName: name, activityCoverImg: coverImg, url }
    hearOf(id, { isOn, time, row })
    // Late messages still update the list, but don't pop up in front of the viewer.
    if (isOn && !isLate) showOne(row)
  })
  // These carry no row; `hearOf` keeps the one that an earlier message brought.
  onMessage('activityState', ({ id, delFlag, status }, time) =>
    hearOf(id, { isOn: delFlag !== 0 && status !== 2, time }),
  )
  onMessage('activitiesChange', load)
  hear('chatItemClick', (item) => {
    if (!NOTICES.includes(item.type)) return
    const { activityId: id, url } = noticeOf<ActivityNotice>(item)
    joinActivity({ id, url }, '该活动已下线')
  })

  return {
    ...offered,
    isOffered: computed(() => liveConfigData.showActivity === 1 && !!rows.value.length),
  }
}
