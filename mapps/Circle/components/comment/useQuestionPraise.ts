import { ref, watch } from 'vue'
import { recordOf } from 'kit/api/responses'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { user } from 'kit/user'
import { addQuestionPraise, delQuestionPraise, yesOrNoQuestionPraise } from '#api/questions'

/** The reader's praise of a question, of which only the server knows. */
export function useQuestionPraise(id: () => string) {
  const isPraised = ref(false)
  const question = () => ({ cityQuestionAndAnswerId: id() })

  async function look() {
    const told = await recordOf(yesOrNoQuestionPraise(question()))
    return told === undefined ? undefined : Number(told) === 1
  }

  watch(
    () => user.value.id,
    async (reader) => {
      const held = reader ? await look() : false
      if (reader === user.value.id) isPraised.value = !!held
    },
    { immediate: true },
  )

  return useOptimisticToggle({
    key: () => `praise question ${id()}`,
    isOn: () => isPraised.value,
    save: (does) => (does ? addQuestionPraise : delQuestionPraise)(question()),
    fetchState: look,
  })
}
