import { ref } from 'vue'
import { onPageShow } from 'kit/pages'
import { getEdition } from '#editions'
import { qv } from '#host'

const name = ref('积分')

/** Returns the edition's name for the points. It is known once the host app has returned the site. */
export function usePointsName() {
  onPageShow(() =>
    qv.getSiteJson({
      success({ data }) {
        name.value = getEdition(data?.id).pointsName ?? name.value
      },
    }),
  )
  return name
}
