import { tryParseJson } from 'kit/utils/json'

/** What a server answered to the phone, which hands it on as a record or a text, bare or in another. */
export function readNativeAnswer(answer: unknown): unknown {
  if (typeof answer === 'string') return readNativeAnswer(tryParseJson(answer))
  if (!(answer instanceof Object)) return answer
  const { data, result } = answer as { data?: unknown; result?: unknown }
  for (const inner of [data, result]) {
    const read = typeof inner === 'string' ? tryParseJson(inner) : inner
    if (read instanceof Object) return readNativeAnswer(read)
  }
  return answer
}
