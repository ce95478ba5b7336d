// Runs in each page of the mock phone, before the page's own scripts.
import type { Phone } from './main'

type PhoneWindow = Window & { phone?: Phone }

let ancestor: PhoneWindow = window
while (!ancestor.phone && ancestor !== ancestor.parent) ancestor = ancestor.parent

if (ancestor.phone) {
  ancestor.phone.setUpPage(window as never)
} else {
  // The page is in a browser tab of its own: open it in the mock phone instead.
  const link = location.href.replace(/^.*?\/mapps\//, 'MediaConvergenceVelmor-')
  location.replace(`/?open=${encodeURIComponent(link)}`)
}
