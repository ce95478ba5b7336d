import { reactive, ref } from 'vue'
import { useLoad } from 'kit/load'
import { getContentDetail } from '#api/posts'

/** The post that a page is about. Where the server has none to show, `absence` is what it says of that. */
export function usePost(id: string) {
  const absence = ref('')
  const loading = useLoad(async () => {
    const [answer, error] = await getContentDetail(id)
    absence.value = error?.msg || '帖子不存在或已删除'
    if (error) return error.msg ? null : undefined
    return answer.obj ? reactive(answer.obj) : null
  })
  return { ...loading, absence }
}
