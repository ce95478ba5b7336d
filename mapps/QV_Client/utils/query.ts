import { useRoute } from 'vue-router'

/** What the page was opened with: a text for each name, empty when it is missing. */
export function usePageQuery() {
  const { query } = useRoute()
  return (name: string) => String(query[name] ?? '')
}
