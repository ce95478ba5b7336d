import { useE2e } from '../setup.ts'

/** Calls `useE2e` and adds helpers for tests of `Dizuzavurere`, the mini-app of the civilisation practice. */
export function usePracticeE2e() {
  const e2e = useE2e()
  return {
    e2e,
    /**
     * Opens a page in the mock phone. `user` is the name of the logged-in user: by default 林晓雨, '' for a
     * guest.
     */
    openPractice: (route: string, user?: string) =>
      e2e.openInPhone('Dizuzavurere', route, { site: 'rownel', user }),
    /** Returns all requests to the mock server whose URL path ends with `path`. */
    requestsTo: (path: string) =>
      e2e.server.requests.filter((request) => request.path.endsWith(path)),
  }
}
