/*
 * Loads whether the user likes a question and feeds that to an optimistic toggle, which saves
 * changes and can ask for the state again. Without a user nothing is requested and the like is
 * off.
 */
import { watch } from 'vue'
import { recordOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { user } from 'kit/user'
import { addQuestionPraise, delQuestionPraise, yesOrNoQuestionPraise } from '#api/questions'

/** State of a question's like button. The question's record doesn't contain whether the user likes it. */
export function useQuestionPraise(id: () => string) {
  const question = () => ({ cityQuestionAndAnswerId: id() })

  async function fetchState() {
    const told = await recordOf(yesOrNoQuestionPraise(question()))
    // `undefined` keeps "could not be had" apart from a plain no; a value other than 1 is a no.
    return told === undefined ? undefined : Number(told) === 1
  }

  const {
    data: isPraised,
    state,
    reload,
  } = retryInBackground(useLoad(async () => (user.value.id ? fetchState() : false)))
  watch(() => user.value.id, reload)

  return useOptimisticToggle({
    key: () => `praise question ${id()}`,
    // Counts as off until the load is ready, whatever the data holds.
    isOn: () => state.value === 'ready' && !!isPraised.value,
    save: (does) => (does ? addQuestionPraise : delQuestionPraise)(question()),
    fetchState,
  })
}
