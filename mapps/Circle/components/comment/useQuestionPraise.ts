import { ref, watch } from 'vue'
import { requireUser, user } from 'kit/user'
import { objectOf } from '#api/answer'
import { addQuestionPraise, delQuestionPraise, yesOrNoQuestionPraise } from '#api/questions'
import { tellFailure } from 'kit/failures'

/** The reader's praise of a question, of which only the server knows. Works as `useMark` does. */
export function useQuestionPraise(id: () => string) {
  const marked = ref(false)
  const busy = ref(false)
  const question = () => ({ cityQuestionAndAnswerId: id() })

  async function read() {
    const reader = user.value.id
    const answer = reader && (await objectOf(yesOrNoQuestionPraise(question())))
    if (reader === user.value.id && !busy.value) marked.value = Number(answer) === 1
  }
  watch(() => user.value.id, read, { immediate: true })

  async function toggle() {
    const does = !marked.value
    if (busy.value || !(await requireUser()) || busy.value) return
    busy.value = true
    const [, error] = await (does ? addQuestionPraise : delQuestionPraise)(question())
    busy.value = false
    if (!error) marked.value = does
    else {
      tellFailure(error)
      read() // it may have been done all the same
    }
  }

  return { marked, busy, toggle }
}
