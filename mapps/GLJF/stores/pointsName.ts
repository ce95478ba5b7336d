import { ref } from 'vue'
import { onPageShow } from 'kit/pages'
import { editionBy } from '#editions'
import { qv } from '#host'

const name = ref('积分')

/** The word for points. One edition has its own, and only the host knows which edition runs. */
export function usePointsName() {
  onPageShow(() =>
    qv.getSiteJson({
      success({ data }) {
        name.value = editionBy(data?.id).pointsName ?? name.value
      },
    }),
  )
  return name
}
