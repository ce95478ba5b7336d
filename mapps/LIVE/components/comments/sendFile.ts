import { confirm } from 'kit/overlays/confirm'
import { toast } from 'kit/ui/toast'
import { inTurn } from './inTurn'
import { sendComment, type Said } from './sendComment'

interface Given {
  /** What it's called: "图片" or "语音". */
  name: string
  /** Puts the file where everybody can get it, and gives its address. */
  upload: () => Promise<string>
  details: Said
}

async function send({ name, upload, details }: Given) {
  let resourceUrl = ''
  const attempt = async () => {
    toast(`${name}发送中…`)
    resourceUrl ||= await upload()
    return (await sendComment({ ...details, resourceUrl })) !== 'lost'
  }
  while (!(await attempt().catch(() => false))) {
    if (!(await confirm(`${name}没有发出去，要再试一次吗？`))) return
  }
}

/** Sends pictures and voices one after another; none is lost unless the viewer gives it up. */
export const sendFile = inTurn(send)
