import { choosePicture, measure } from './choosePicture'
import { sendFile } from './sendFile'
import { ossUploadFile } from './upload'

/** Has the viewer choose a picture and sends it. */
export async function sendPicture() {
  const picture = await choosePicture()
  if (!picture) return
  const { file, extension } = picture
  await sendFile({
    name: '图片',
    upload: () => ossUploadFile(file, extension, 1),
    details: { resourceType: 1, ...(await measure(file)) },
  })
}
