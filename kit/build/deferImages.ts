import type { Plugin } from 'vite'

/**
 * Matches the start of an image tag up to its URL, such as `<img class="icon" :src="url"`, and the shorthand
 * `<img :src`. Captures the part up to `:src`, and the value of `:src`.
 */
const BOUND_SRC = /(<img\b(?:[^>"]|"[^"]*")*?\s:src)(?:="([^"]*)")?(?=[\s/>])/g

/**
 * Vite plugin that makes images load after the text of the first screen: it wraps each `:src` in `deferUrl`
 * and gives all images a low priority. Browsers open few connections and treat visible images as urgent, so
 * a dozen icons would delay the data of the list below them.
 */
export const deferImages = (): Plugin => ({
  name: 'defer-images',
  enforce: 'pre', // before templates are compiled
  transform: {
    filter: { id: /\.vue$/ },
    handler(code) {
      const withDeferredUrls = code.replace(
        BOUND_SRC,
        (_match, start, url = 'src') => `${start}="deferUrl(${url})"`,
      )
      const withImport =
        withDeferredUrls === code
          ? code
          : withDeferredUrls.replace(
              /<script setup[^>]*>/,
              `$&import { deferUrl } from 'kit/loading/deferred';`,
            )
      return withImport.replace(/<img\b/g, '<img fetchpriority="low"')
    },
  },
})
