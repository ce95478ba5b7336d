import { coverOf, thumbnail } from '../drawing'
import { films, photos } from '../samples'
import { toast } from '../screens'
import { openNative } from '../screens/native'
import { pick } from '../screens/picker'
import { openVideo } from '../screens/video'
import { openViewer } from '../screens/viewer'
import { edition } from '../state'
import type { Methods } from './index'

/** Files that pages were given, by the local path under which they know them. */
const files = new Map<string, File>()

function handOver(file: File) {
  const path = `/storage/emulated/0/tmp/${files.size}/${file.name}`
  files.set(path, file)
  return { path, fileType: file.name.split('.').pop()!.toLowerCase(), size: file.size }
}

interface Upload {
  url: string
  /** Name of the form field that holds the files. */
  name: string
  files: string[]
  params?: Record<string, string>
  header?: Record<string, string>
}

const JSON_TYPE = 'application/json'

interface LongUpload {
  getInfoUrl: string
  chunkUrl: string
  callBackUrl: string
  files: string | string[]
  params?: object
  header?: Record<string, string>
}

/** Pictures, films and other files. */
export default {
  async chooseImage({ count }: { count?: number }) {
    const samples = await photos()
    const chosen = await pick({ title: '选择图片', samples, accept: 'image/*', count })
    if (!chosen.length) return {}
    const list = chosen.map(async (file) => ({
      ...handOver(file),
      thumbBase64Data: await thumbnail(file),
    }))
    return { list: await Promise.all(list) }
  },
  async chooseVideo() {
    const [film] = await pick({ title: '选择视频', samples: await films(), accept: 'video/*' })
    return film ? { ...handOver(film), cover: handOver(await coverOf(film)).path } : {}
  },
  /** Lets a person choose another cover for a film that was sent before. */
  async getVideoCoverImage({ videoPath }: { videoPath: string }) {
    const answer = await fetch(videoPath)
    const film = new File([await answer.blob()], 'VID.mp4')
    const samples = await Promise.all([0, 0.25, 0.5, 0.75].map((share) => coverOf(film, share)))
    const [cover] = await pick({ title: '选择封面', samples, accept: 'image/*' })
    return cover ? { coverPath: handOver(cover).path } : {}
  },
  async chooseFile() {
    const sample = new File(['一份示例文件。'], '示例.txt', { type: 'text/plain' })
    const [file] = await pick({ title: '选择文件', samples: [sample], accept: '' })
    return file ? { ...handOver(file), name: file.name } : {}
  },
  async uploadFile({ url, name, files: paths, params = {}, header = {} }: Upload) {
    const form = new FormData()
    for (const [field, value] of Object.entries(params)) form.append(field, value)
    for (const path of paths) {
      const file = files.get(path)
      if (!file) throw new Error(`没有这个文件：${path}`)
      form.append(name, file)
    }
    const address = new URL(url, edition().subDomain)
    const answer = fetch(address, { method: 'POST', headers: header, body: form })
    // What the practice's platform says is handed on as it came.
    const isText = address.hostname.startsWith('practice.')
    return answer
      .then(async (it) => (isText ? { data: await it.text() } : it.json()))
      .catch(() => ({ status: 500, msg: '上传失败' }))
  },
  /** Sends a large file piece by piece; the last call tells where it lies. */
  async multipartUploadFile({ files: path, header = {}, params = {}, ...addresses }: LongUpload) {
    const file = files.get([path].flat()[0]!)
    if (!file) throw new Error(`没有这个文件：${path}`)
    const call = async (url: string, body: BodyInit, type?: string) => {
      const headers = { ...header, ...(type && { 'content-type': type }) }
      const address = new URL(url, edition().subDomain)
      return (await fetch(address, { method: 'POST', headers, body })).json()
    }
    const job = { ...params, fileName: file.name, size: file.size }
    const { status, obj } = await call(addresses.getInfoUrl, JSON.stringify(job), JSON_TYPE)
    if (status !== 200) return { status }
    for (let from = 0; from < file.size; from += obj.chunkSize) {
      const form = new FormData()
      form.append('jobId', obj.jobId)
      form.append('file', file.slice(from, from + obj.chunkSize, file.type))
      await call(addresses.chunkUrl, form)
    }
    return call(addresses.callBackUrl, JSON.stringify({ jobId: obj.jobId }), JSON_TYPE)
  },
  previewImage({ urls, current }: { urls: string[]; current: string }) {
    const shown = urls.map((url) => (files.has(url) ? URL.createObjectURL(files.get(url)!) : url))
    openViewer(shown, urls.indexOf(current))
  },
  previewFile({ path }: { path: string }) {
    if (!path) throw new Error('没有文件地址')
    openNative('文件预览', path)
  },
  playVideo: openVideo,
  saveImage({ url }: { url: string }) {
    if (!url) throw new Error('没有图片地址')
    toast('图片已保存到相册')
  },
} satisfies Methods
