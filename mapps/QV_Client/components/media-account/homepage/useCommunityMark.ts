import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import {
  addPraise,
  attentionUser,
  cancelAttentionUser,
  delPraise,
  getUserFollowLikeList,
} from '#api/circle'
import { useCircleStore } from '#stores/circle'

/** With the names of their lists in the store and in the server's answer. */
const KINDS = {
  person: {
    list: 'followUserList',
    field: 'attentionUserList',
    add: attentionUser,
    cancel: cancelAttentionUser,
  },
  post: {
    list: 'userPraiseContentList',
    field: 'praiseContentList',
    add: addPraise,
    cancel: delPraise,
  },
} as const

/** Whom a reader follows in the community, and which posts they praise. */
export function useCommunityMark(kind: keyof typeof KINDS, id: () => string) {
  const community = useCircleStore()
  const { list, field, add, cancel } = KINDS[kind]
  return useOptimisticToggle({
    key: () => `${kind} ${id()}`,
    isOn: () => community[list].includes(id()),
    save: (does) => (does ? add : cancel)(id()),
    async fetchState() {
      const [answer] = await getUserFollowLikeList()
      return answer && !!answer[field]?.includes(id())
    },
    updateRecord(does) {
      const others = community[list].filter((one) => one !== id())
      community[list] = does ? [...others, id()] : others
    },
  })
}
