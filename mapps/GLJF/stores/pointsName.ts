import { ref } from 'vue'
import { onPageShow } from 'kit/pages'
import { qv } from '#host'

const name = ref('积分')

/** The word for points. One edition has its own, and only the host knows which edition runs. */
export function usePointsName() {
  onPageShow(() =>
    qv.getSiteJson({
      success({ data }) {
        if (data.id && data.id === import.meta.env.VITE_SITE_COINS) name.value = '澄星币'
      },
    }),
  )
  return name
}
