import { readRoute } from 'kit/pages/route'
import { questionDetails } from '#api/questions'

type Asked = ReturnType<typeof questionDetails>

const asked = new Map<string, Asked>()

/**
 * Questions open in windows of their own. The one that the address names is asked for while the code
 * of its page is on the way.
 */
export function askAhead() {
  const { path, query } = readRoute(location.hash.slice(1))
  if (/^\/pages\/qaDetail\/qaDetail\/?$/i.test(path) && query.id) {
    asked.set(query.id, questionDetails(query.id))
  }
}

/** A question; who asks first gets the answer that is under way. */
export function askQuestion(id: string): Asked {
  const answer = asked.get(id) ?? questionDetails(id)
  asked.delete(id)
  return answer
}
