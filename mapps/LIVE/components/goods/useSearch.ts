import { ref, shallowRef, watch } from 'vue'
import { toast } from 'kit/ui/toast'
import { onUserChange } from 'kit/user'

/** What a keyword finds. Results stay until others come, or the keyword is cleared. */
export function useSearch<Row>(find: (keyword: string) => Promise<Row[] | undefined>) {
  const keyword = ref('')
  /** Nothing before a search. */
  const results = shallowRef<Row[]>()
  const isBusy = ref(false)
  let question = 0

  async function search() {
    if (!keyword.value.trim()) return toast('请输入搜索关键字')
    const mine = ++question
    isBusy.value = true
    const found = await find(keyword.value)
    if (mine !== question) return
    isBusy.value = false
    if (found) results.value = found
  }

  watch(keyword, (words) => {
    if (words) return
    question++
    isBusy.value = false
    results.value = undefined
  })

  onUserChange(() => {
    keyword.value = ''
  })

  return { keyword, results, isBusy, search }
}
