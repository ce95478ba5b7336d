import { ref } from 'vue'
import { onPageShow } from 'kit/pages'
import { getEdition } from '#editions'
import { qv } from '#host'

const pointsName = ref('积分')

/**
 * Returns the name of points as a ref. It is 积分, except in some editions. Their name is set when the host
 * app has returned the site.
 */
export function usePointsName() {
  onPageShow(() =>
    qv.getSiteJson({
      success({ data }) {
        pointsName.value = getEdition(data?.id).pointsName ?? pointsName.value
      },
    }),
  )
  return pointsName
}
