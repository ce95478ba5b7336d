import { confirm } from 'kit/overlays/confirm'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { inTurn } from './inTurn'
import { sendComment, type Said } from './sendComment'

interface Given {
  /** What it's called: "图片" or "语音". */
  name: string
  /** Puts the file where everybody can get it, and gives its address. */
  upload: () => Promise<string>
  details: Said
}

async function send({ name, upload, details }: Given, senderId?: string) {
  let resourceUrl = ''
  const attempt = async () => {
    toast(`${name}发送中…`)
    resourceUrl ||= await upload()
    if (senderId !== user.value.id) return true // it must not appear under the name of the next user
    return (await sendComment({ ...details, resourceUrl })) !== 'lost'
  }
  while (!(await attempt().catch(() => false))) {
    if (!(await confirm(`${name}没有发出去，要再试一次吗？`))) return
  }
}

const sendInTurn = inTurn(send)

/** Sends images and voice messages one after another. None is lost unless the viewer gives it up. */
export const sendFile = (given: Given) => sendInTurn(given, user.value.id)
