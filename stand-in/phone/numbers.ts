import type { Page } from './pages'
import { toast } from './screens'

/** Tells that the phone would call the number to which a page leads. */
export function callNumbers({ navigation }: Page) {
  navigation?.addEventListener('navigate', ({ destination }) => {
    const [, number] = /^tel:(.+)/.exec(destination.url) ?? []
    if (number) toast(`拨打 ${number}`)
  })
}
