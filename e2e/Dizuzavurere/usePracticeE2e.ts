import { useE2e } from '../setup.ts'

/** Returns `useE2e` with functions for the mini-app of the civilisation practice. */
export function usePracticeE2e() {
  const e2e = useE2e()
  return {
    e2e,
    /** Opens a page in the mock phone, by default for the first user. A guest has the name ''. */
    openPractice: (route: string, user?: string) =>
      e2e.openInPhone('Dizuzavurere', route, { site: 'rownel', user }),
    /** Returns the requests so far whose path ends with `path`. */
    requestsTo: (path: string) =>
      e2e.server.requests.filter((request) => request.path.endsWith(path)),
  }
}
