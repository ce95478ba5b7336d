import type { Plugin } from 'vite'

/**
 * Has the browser fetch an app's `view` together with its entry, which imports it as its last step:
 * the app's first data can set out meanwhile.
 */
export const viewAhead = (): Plugin => ({
  name: 'view-ahead',
  transformIndexHtml: (_page, { bundle = {} }) =>
    Object.values(bundle).flatMap((file) => {
      if (file.type !== 'chunk' || file.name !== 'view') return []
      const script = { rel: 'modulepreload', href: `./${file.fileName}` }
      const styles = [...(file.viteMetadata?.importedCss ?? [])].map((style) => ({
        rel: 'stylesheet',
        href: `./${style}`,
      }))
      return [...styles, script].map((attrs) => ({
        tag: 'link',
        injectTo: 'head' as const,
        attrs: { crossorigin: true, ...attrs },
      }))
    }),
})
