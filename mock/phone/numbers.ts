import type { Page } from './pages'
import { toast } from './screens'

/** Tells that the phone would call the number to which a page leads. */
export function callNumbers({ navigation }: Page) {
  navigation?.addEventListener('navigate', (event) => {
    const [, number] = /^tel:(.+)/.exec(event.destination.url) ?? []
    if (!number) return
    event.preventDefault() // or the browser asks for a program that calls, and nothing else can be tapped
    toast(`拨打 ${number}`)
  })
}
