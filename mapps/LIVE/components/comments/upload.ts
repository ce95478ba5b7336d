/*
 * Uploads a file straight from the browser to OSS. `ossUploadFile` first asks the server for
 * short-lived keys and an object name, `store` signs the request with them, and `put` sends it.
 * The address returned is the one the server named, not the one written to.
 */
import { hmacSha1 } from 'kit/crypto/hmac'
import { user } from 'kit/user'
import { getOSSConfig, type UploadInfo } from '#api/comments'
import { serverTime } from '#clock'
import { globalData } from '#globalData'

/** Unlike any other's, whoever uploads at the same moment. */
const newName = () => (Date.now() * 10_000 + Math.floor(Math.random() * 10_000)).toString(32)

/** Milliseconds that a file may take. */
const PATIENCE = 120_000

const put = (address: string, file: Blob, headers: Record<string, string>) =>
  new Promise<void>((stored, failed) => {
    const request = new XMLHttpRequest()
    request.open('PUT', address)
    request.timeout = PATIENCE
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    // `onload` also runs for error statuses, so these have to be told apart here.
    request.onload = () =>
      request.status < 300 ? stored() : failed(new Error(`HTTP ${request.status}`))
    request.onerror = request.ontimeout = () => failed(new Error('No answer from the store'))
    request.send(file)
  })

/** Writes one object, with the leave that the server gave for it. */
function store(file: Blob, info: UploadInfo) {
  const { bucketName, endPoint, accessKeyId, accessKeySecret, securityToken } = info
  const object = info.objectName[0]!
  // Signed and sent alike: if the header differed from the signed text, OSS would refuse the
  // request.
  const type = file.type || 'application/octet-stream'
  // Server time, because OSS rejects a date too far from its own and a phone's clock may be wrong.
  const date = new Date(serverTime()).toUTCString()
  // Browsers don't let scripts set `Date`, hence `x-oss-date`. Keep the names in alphabetical
  // order, as the signature requires.
  const own = { 'x-oss-date': date, 'x-oss-security-token': securityToken }
  const lines = Object.entries(own).map(([name, value]) => `${name}:${value}`)
  // The order and the empty second line, where a checksum could stand, are part of what is signed.
  const text = ['PUT', '', type, date, ...lines, `/${bucketName}/${object}`].join('\n')
  const [, scheme = 'https://', host] = /^(https?:\/\/)?(.*?)\/*$/.exec(endPoint)!
  // Encodes each part by itself so that the slashes stay; the signed text above takes the name
  // unencoded.
  const path = object.split('/').map(encodeURIComponent).join('/')
  return put(`${scheme}${bucketName}.${host}/${path}`, file, {
    ...own,
    'content-type': type,
    authorization: `OSS ${accessKeyId}:${hmacSha1(accessKeySecret, text)}`,
  })
}

/** Stores a picture (1) or voice (2) where everybody can get it, and gives its address. */
export async function ossUploadFile(file: Blob, extension: string, resourceType: 1 | 2) {
  const { deviceId: appId, siteId } = globalData
  const fileName = `${newName()}.${extension}`
  // Without a user id, the device stands in as the uploader.
  const userId = user.value.id || appId
  const [info, error] = await getOSSConfig({ appId, fileName, resourceType, siteId, userId })
  if (!info) throw error
  await store(file, info)
  return info.fileUrl[0]!
}
