/*
 * Loads the page whose code stands in the address and turns it into blocks, a title and a state
 * for whoever draws it. Each load runs through `loadPage`, which also sets the name, the tenant's
 * code and the message in `problem`. `retryInBackground` wraps the load, and `load` lets the
 * caller start it by hand.
 */
import { computed, ref } from 'vue'
import { HostTimeoutError } from 'kit/host'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { usePageQuery } from 'kit/pages'
import { usePageTitle } from 'kit/pages/usePageTitle'
import { getDecorationPageJson } from '#api/page'
import { blocksOf, type PageAssembly } from '#assembly'
import { lesseeCode } from '#tenant'
import { variant } from '#variant'

const NAMELESS = '专题'

/** The page that the address names by its code. */
export function useComposedPage() {
  const code = usePageQuery()('code')
  const name = ref('')
  /** Why there is no page. */
  const problem = ref('')
  let loads = 0

  function read(page: PageAssembly) {
    try {
      return blocksOf(page)
    } catch {
      problem.value = '页面数据格式异常'
    }
  }

  async function loadPage() {
    if (!code) {
      problem.value = '页面编码不能为空'
      return null
    }
    const [page, error] = await getDecorationPageJson(code)
    if (!page) {
      problem.value = error instanceof HostTimeoutError ? '获取站点信息失败' : '页面加载失败'
      return
    }
    // A reload without a name keeps the earlier one, so the title doesn't fall back to `NAMELESS`.
    name.value = page.data?.name || name.value
    const blocks = read(page)
    if (!blocks) return null
    // Cleared only once the blocks could be read: until then an earlier message stays.
    problem.value = ''
    lesseeCode.value = page.data?.lesseeCode ?? ''
    return { blocks, version: ++loads }
  }
  const { data, state, refresh } = retryInBackground(useLoad(loadPage))

  const title = computed(() => variant.appName || name.value || NAMELESS)
  usePageTitle(title)

  return {
    title,
    blocks: computed(() => data.value?.blocks ?? []),
    /** How often it has been loaded: blocks begin anew with it. */
    version: computed(() => data.value?.version),
    state,
    problem,
    load: refresh,
    canRetry: !!code,
  }
}
