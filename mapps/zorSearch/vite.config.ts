import type { Plugin } from 'vite'
import { mapp } from '../../kit/build/preset.ts'

/** Has the browser fetch the view together with the entry, which imports it as its last step. */
const viewAhead: Plugin = {
  name: 'view-ahead',
  transformIndexHtml: (_page, { bundle = {} }) =>
    Object.values(bundle)
      .filter((file) => file.type === 'chunk' && file.name === 'view')
      .map(({ fileName }) => ({
        tag: 'link',
        injectTo: 'head',
        attrs: { rel: 'modulepreload', crossorigin: true, href: `./${fileName}` },
      })),
}

export default mapp(import.meta.dirname, {
  plugins: [viewAhead],
  build: { cssCodeSplit: false },
})
