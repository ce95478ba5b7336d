import { usualFailure } from 'kit/failures'

/** For what the member service is asked to do: it tells itself how that went, if it answers. */
export const ITS_WORDS = { news: (msg?: string) => msg || '操作成功', failure: usualFailure }
