import type { Plugin } from 'vite'

/**
 * Has the browser fetch an app's `view`, with what it is made of, together with its entry, which
 * imports it as its last step: the app's first data can set out meanwhile.
 */
export const viewAhead = (): Plugin => ({
  name: 'view-ahead',
  transformIndexHtml(_page, { bundle = {} }) {
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
    const entry = chunks.find(({ isEntry }) => isEntry)
    const view = chunks.find(({ name }) => name === 'view')
    const isKnown = ({ fileName }: { fileName: string }) => entry?.imports.includes(fileName)
    return chunks.flatMap((file) => {
      const isPart = view?.imports.includes(file.fileName) && file !== entry && !isKnown(file)
      if (file !== view && !isPart) return []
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
    })
  },
})
