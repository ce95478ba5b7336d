// Runs in every page that the host opens, before the page's own scripts.
import type { Phone } from './main'

type Around = Window & { phone?: Phone }

let around: Around = window
while (!around.phone && around !== around.parent) around = around.parent

if (around.phone) around.phone.enter(window as never)
else {
  // A page in a tab of its own moves into a phone.
  const link = location.href.replace(/^.*?\/mapps\//, 'MediaConvergenceVelmor-')
  location.replace(`/?open=${encodeURIComponent(link)}`)
}
