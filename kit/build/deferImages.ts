import type { Plugin } from 'vite'

const PICTURE = /(<img\b(?:[^>"]|"[^"]*")*?\s:src)(?:="([^"]*)")?(?=[\s/>])/g

/**
 * Has pictures wait for texts. Browsers open few connections, and take what is in view for as urgent
 * as data: a dozen icons would hold up the list below them, and the processor as well.
 */
export const textFirst = (): Plugin => ({
  name: 'text-first',
  enforce: 'pre', // before templates become code
  transform: {
    filter: { id: /\.vue$/ },
    handler(code) {
      const later = code.replace(
        PICTURE,
        (_all, start, address = 'src') => `${start}="deferUrl(${address})"`,
      )
      const named =
        later === code
          ? code
          : later.replace(
              /<script setup[^>]*>/,
              `$&import { deferUrl } from 'kit/loading/deferred';`,
            )
      return named.replace(/<img\b/g, '<img fetchpriority="low"')
    },
  },
})
