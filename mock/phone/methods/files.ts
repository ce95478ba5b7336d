/*
 * Lets the user pick images, videos and files, and uploads or previews them for pages. Pages get a
 * path instead of the file: `addFile` keeps the file in `files`, and the page sends the path back
 * to upload it. So a file must be picked before it can be uploaded, and its path works only while
 * this module stays loaded. Pickers return `{}` when nothing is picked, because `undefined` would
 * leave the page without a response.
 */
import { captureFrame, createThumbnail } from '../images'
import { createSamplePhotos, loadSampleVideos } from '../sampleFiles'
import { showToast } from '../screens'
import { pickFiles } from '../screens/filePicker'
import { openGallery } from '../screens/gallery'
import { openPlaceholder } from '../screens/placeholder'
import { openVideoPlayer } from '../screens/videoPlayer'
import { getEdition } from '../state'
import type { HostMethods } from './index'

/**
 * Files that the user has picked, and covers of picked videos. The keys are the paths by which pages refer to
 * the files.
 */
const files = new Map<string, File>()

/** Adds a file to `files`. Returns its path, type and size for the page. */
function addFile(file: File) {
  // Entries are never removed, so the size grows with each file and keeps paths unique: `a.jpg`
  // picked twice gets the folders `0` and `1`.
  const path = `/storage/emulated/0/tmp/${files.size}/${file.name}`
  files.set(path, file)
  return { path, fileType: file.name.split('.').pop()!.toLowerCase(), size: file.size }
}

interface Upload {
  url: string
  /** Name of the form field with the files. */
  name: string
  files: string[]
  params?: Record<string, string>
  header?: Record<string, string>
}

interface ChunkedUpload {
  getInfoUrl: string
  chunkUrl: string
  callBackUrl: string
  files: string | string[]
  params?: object
  header?: Record<string, string>
}

const JSON_TYPE = 'application/json'

export default {
  async chooseImage({ count }: { count?: number }) {
    const samples = await createSamplePhotos()
    const images = await pickFiles({ title: '选择图片', samples, accept: 'image/*', count })
    if (!images.length) return {}
    // `addFile` runs before the `await`, so files are registered in the order picked, while their
    // thumbnails are made concurrently.
    const list = images.map(async (image) => ({
      ...addFile(image),
      thumbBase64Data: await createThumbnail(image),
    }))
    return { list: await Promise.all(list) }
  },
  async chooseVideo() {
    const samples = await loadSampleVideos()
    const [video] = await pickFiles({ title: '选择视频', samples, accept: 'video/*' })
    return video ? { ...addFile(video), cover: addFile(await captureFrame(video)).path } : {}
  },
  /** Lets the user pick another cover for an uploaded video: one of four frames, or an image file. */
  async getVideoCoverImage({ videoPath }: { videoPath: string }) {
    const response = await fetch(videoPath)
    const video = new File([await response.blob()], 'VID.mp4')
    const frames = await Promise.all(
      [0, 0.25, 0.5, 0.75].map((position) => captureFrame(video, position)),
    )
    const [cover] = await pickFiles({ title: '选择封面', samples: frames, accept: 'image/*' })
    return cover ? { coverPath: addFile(cover).path } : {}
  },
  async chooseFile() {
    const sample = new File(['一份示例文件。'], '示例.txt', { type: 'text/plain' })
    const [file] = await pickFiles({ title: '选择文件', samples: [sample], accept: '' })
    return file ? { ...addFile(file), name: file.name } : {}
  },
  async uploadFile({ url, name, files: paths, params = {}, header = {} }: Upload) {
    const form = new FormData()
    for (const [field, value] of Object.entries(params)) form.append(field, value)
    for (const path of paths) {
      const file = files.get(path)
      if (!file) throw new Error(`没有这个文件：${path}`)
      form.append(name, file)
    }
    const fullUrl = new URL(url, getEdition().serverUrl)
    // The host passes on the responses of the server `practice` as text, without parsing them.
    const isText = fullUrl.hostname.startsWith('practice.')
    // A failed request or a body that isn't valid JSON becomes a response with status 500. An
    // unknown path has already thrown above, which leaves the page without a response.
    try {
      const response = await fetch(fullUrl, { method: 'POST', headers: header, body: form })
      return isText ? { data: await response.text() } : await response.json()
    } catch {
      return { status: 500, msg: '上传失败' }
    }
  },
  /** Uploads a large file in chunks. Returns the response to the last request, with the file's URL. */
  async multipartUploadFile({ files: path, header = {}, params = {}, ...urls }: ChunkedUpload) {
    // Accepts one path or a list, of which only the first file is uploaded.
    const file = files.get([path].flat()[0]!)
    if (!file) throw new Error(`没有这个文件：${path}`)
    const post = async (url: string, body: BodyInit, contentType?: string) => {
      // Forms are sent without an explicit type, because the browser has to add the multipart
      // boundary itself.
      const headers = { ...header, ...(contentType && { 'content-type': contentType }) }
      const fullUrl = new URL(url, getEdition().serverUrl)
      const response = await fetch(fullUrl, { method: 'POST', headers, body })
      return response.json()
    }
    const fileInfo = { ...params, fileName: file.name, size: file.size }
    const { status, obj } = await post(urls.getInfoUrl, JSON.stringify(fileInfo), JSON_TYPE)
    if (status !== 200) return { status }
    // The server sets the chunk size, and each chunk waits for the one before. With 2500 bytes and
    // a size of 1000, chunks start at 0, 1000 and 2000; `slice` stops at the end of the file, so
    // the last has 500 bytes.
    for (let start = 0; start < file.size; start += obj.chunkSize) {
      const form = new FormData()
      form.append('jobId', obj.jobId)
      form.append('file', file.slice(start, start + obj.chunkSize, file.type))
      await post(urls.chunkUrl, form)
    }
    return post(urls.callBackUrl, JSON.stringify({ jobId: obj.jobId }), JSON_TYPE)
  },
  previewImage({ urls, current }: { urls: string[]; current: string }) {
    // The browser can't load the made-up paths of picked files, so they are replaced with object
    // URLs. Other URLs stay as they are.
    const imageUrls = urls.map((url) =>
      files.has(url) ? URL.createObjectURL(files.get(url)!) : url,
    )
    // Searches `urls`, because `current` may be a path that `imageUrls` no longer contains. Both
    // lists have the same order.
    openGallery(imageUrls, urls.indexOf(current))
  },
  previewFile({ path }: { path: string }) {
    if (!path) throw new Error('没有文件地址')
    openPlaceholder('文件预览', path)
  },
  playVideo: openVideoPlayer,
  saveImage({ url }: { url: string }) {
    if (!url) throw new Error('没有图片地址')
    showToast('图片已保存到相册')
  },
} satisfies HostMethods
