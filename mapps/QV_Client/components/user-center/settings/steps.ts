import { ref } from 'vue'
import { qv } from '#host'
import { getUserStorage, setUserStorage } from '#utils/reader'

/** What all readers of the phone set in four steps for the whole host app. */
const STEPPED = {
  fontSize: {
    labels: ['小', '标准', '大', '特大'],
    key: 'font_size',
    /** As which the first step is kept; the host counts from 1. */
    first: 0,
    method: 'setFontSize',
    parameter: 'size',
  },
  voiceRate: {
    labels: ['慢', '标准', '较快', '快'],
    key: 'broadcast_speed',
    first: 1,
    method: 'newsVoiceRate',
    parameter: 'value',
  },
}

const STANDARD = 1

/** The step that counts, from 0. The host is told each choice and never asked. */
export function useStep(name: keyof typeof STEPPED) {
  const { labels, key, first, method, parameter } = STEPPED[name]
  const kept = getUserStorage<number>(key, false)
  const step = ref(typeof kept === 'number' ? kept - first : STANDARD)

  function choose(chosen: number) {
    step.value = chosen
    setUserStorage(key, chosen + first, false)
    qv.execCustomMethod(method, { [parameter]: chosen + 1 })
  }

  return { labels, step, choose }
}
