import type { Plugin } from 'vite'

/**
 * Has pictures wait for texts. Browsers open few connections, and take what is in view for as urgent
 * as data: a dozen icons would hold up the list below them.
 */
export const textFirst = (): Plugin => ({
  name: 'text-first',
  enforce: 'pre', // before templates become code
  transform: {
    filter: { id: /\.vue$/ },
    handler: (code) => code.replace(/<img\b/g, '<img fetchpriority="low"'),
  },
})
