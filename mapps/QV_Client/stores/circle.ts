/*
 * Keeps the ids of the users that the reader follows and of the posts they praise, and passes the
 * community's other requests straight on. Changes go to the server first and reach the two lists
 * once it has accepted them. Both lists belong to one reader, so they are emptied when the
 * reader's id changes.
 */
import { ref, watch, type Ref } from 'vue'
import type { ApiResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import * as circle from '#api/circle'
import { defineStore } from '#stores/defineStore'
import { useUserStore } from '#stores/user'

type Change = Promise<ResultPair<ApiResponse>>

/** Keeps a list of ids in step with what the server accepted. */
async function addWhenDone(ids: Ref<string[]>, id: string, change: Change) {
  // A failed request has no body, and then the list stays as it was.
  const [body] = await change
  // Following somebody twice must not leave the id there twice, since the lists count as sets.
  if (body && !ids.value.includes(id)) ids.value.push(id)
}

async function removeWhenDone(ids: Ref<string[]>, id: string, change: Change) {
  const [body] = await change
  if (body) ids.value = ids.value.filter((one) => one !== id)
}

/** The community, and what the reader follows and praises there. */
export const useCircleStore = defineStore('circle', () => {
  const followUserList = ref<string[]>([])
  const userPraiseContentList = ref<string[]>([])

  const readerId = () => useUserStore().userInfo?.id
  watch(readerId, () => {
    followUserList.value = []
    userPraiseContentList.value = []
  })

  return {
    followUserList,
    userPraiseContentList,
    /** Returns `undefined` if the request fails. */
    async getUserFollowLikeList() {
      // Remembered before the request, to compare with whoever is logged in when the answer comes.
      const reader = readerId()
      const [body] = await circle.getUserFollowLikeList()
      // An answer for a former reader is dropped as well, or it would refill the lists that the
      // watcher has just emptied. The caller gets `undefined` then too.
      if (!body || reader !== readerId()) return
      followUserList.value = body.attentionUserList ?? []
      userPraiseContentList.value = body.praiseContentList ?? []
      return body
    },
    // The request is already under way when `addWhenDone` gets its promise; that function just
    // waits for the outcome, and resolves to nothing either way.
    attentionUser: (userId: string) =>
      addWhenDone(followUserList, userId, circle.attentionUser(userId)),
    cancelAttentionUser: (userId: string) =>
      removeWhenDone(followUserList, userId, circle.cancelAttentionUser(userId)),
    addPraise: (contentId: string) =>
      addWhenDone(userPraiseContentList, contentId, circle.addPraise(contentId)),
    delPraise: (contentId: string) =>
      removeWhenDone(userPraiseContentList, contentId, circle.delPraise(contentId)),
    getPersonalInfo: circle.getPersonalInfo,
    getUserCityContentList: circle.getUserCityContentList,
    getUserCityContentPaiList: circle.getUserCityContentPaiList,
    addVote: circle.addVote,
    getMyTopic: circle.getMyTopic,
    getMyCommentList: circle.getMyCommentList,
    getReplyCommentList: circle.getReplyCommentList,
    delPost: circle.delPost,
  }
})
