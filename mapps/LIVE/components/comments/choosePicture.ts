/*
 * Gets one picture from the viewer by whichever way the surroundings offer: WeChat, the host app
 * or the browser's file field. Each way ends in the same `Picture`, a blob with its extension, so
 * the uploader needn't know where it came from. `measure` then reads the size of such a blob by
 * letting the browser load it.
 */
import { promisify, openOnce, type ChosenImage } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { base64ToFile } from 'kit/uploads/base64ToFile'
import { globalData, isInWeChat } from '#globalData'
import { qv } from '#host'
import { askWeChat } from './askWeChat'

interface Picture {
  file: Blob
  extension: string
}

/** Phones with WeChat leave out what the data is, break its lines and misspell its type. */
function mendImageData(data: string) {
  const whole = data.startsWith('data:image') ? data : `data:image/jpeg;base64,${data}`
  // Line breaks go first, so that one inside the type can't hide the misspelling:
  // `data:image/jgp;base64,AB\nCD` becomes `data:image/jpeg;base64,ABCD`.
  return whole.replace(/[\r\n]/g, '').replace('data:image/jgp', 'data:image/jpeg')
}

async function fromWeChat(): Promise<Picture | undefined> {
  const chosen = await askWeChat<{ localIds: string[] }>((wx, options) =>
    wx.chooseImage({ count: 1, ...options }),
  )
  // WeChat gives only an id of its own for the picture, which a second call turns into data. A
  // refusal or an empty list ends here.
  const localId = chosen?.localIds[0]
  if (!localId) return
  const picture = await askWeChat<{ localData: string }>((wx, options) =>
    wx.getLocalImgData({ localId, ...options }),
  )
  return picture && { file: base64ToFile(mendImageData(picture.localData)), extension: 'jpg' }
}

async function fromHost(): Promise<Picture | undefined> {
  const chosen = await promisify<{ list?: ChosenImage[] } | undefined>((success) =>
    qv.chooseImage({ count: 1, success }),
  )
  // The defaults let a missing answer, list or first entry all fall through to the check below.
  const { thumbBase64Data, fileType = 'jpg' } = chosen?.list?.[0] ?? {}
  if (!thumbBase64Data) return
  return { file: base64ToFile(thumbBase64Data, `image/${fileType}`), extension: fileType }
}

const fromBrowser = () =>
  new Promise<Picture | undefined>((chosen) => {
    const field = document.createElement('input')
    field.type = 'file'
    field.accept = 'image/*'
    field.onchange = () => {
      const file = field.files?.[0]
      // The last part counts: `a.b.png` gives `png`.
      chosen(file && { file, extension: file.name.split('.').pop()! })
    }
    field.click()
  })

function choose() {
  if (isInWeChat()) return fromWeChat()
  // A host that runs as `thirdApp` gets the browser's file field, too.
  return isInHost() && !globalData.thirdApp ? fromHost() : fromBrowser()
}

/** Has the viewer choose a picture; gives nothing when that comes to nothing. */
export const choosePicture = () =>
  new Promise<Picture | undefined>((chosen) => openOnce('picture', () => chosen(choose())))

/** In pixels; nothing for what this browser can't show. */
export async function measure(file: Blob) {
  const picture = new Image()
  const address = URL.createObjectURL(file)
  await new Promise((done) => {
    // An error also ends the wait; the natural sizes are then 0.
    picture.onload = picture.onerror = done
    picture.src = address
  })
  // Only after loading has ended, since the image reads from this address.
  URL.revokeObjectURL(address)
  return { resourceHeight: picture.naturalHeight, resourceWidth: picture.naturalWidth }
}
