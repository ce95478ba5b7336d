import { usePageQuery } from 'kit/pages'

/** Whether the page reaches up to the phone's clock, without a title bar of the phone's above it. */
export function useFillsScreen() {
  const query = usePageQuery()
  return query('hideTopView') === '1' && query('showstatusbar') !== '1'
}
