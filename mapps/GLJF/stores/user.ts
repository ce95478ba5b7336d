import { VelmorClient } from 'kit/client'
import { onPageShow } from 'kit/pages'

/** Runs when a page is found again and somebody else is logged in by then. */
export function onOtherUser(run: () => void) {
  let known: string | undefined
  onPageShow(async () => {
    const user = await VelmorClient.getCurrentUserId()
    if (known !== undefined && known !== user) run()
    known = user
  })
}
