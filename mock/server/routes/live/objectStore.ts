/*
 * Simulates an object store in memory: a signed API call issues credentials bound to one object
 * name, a PUT checks them and keeps the file, and a GET serves it back. The two maps link these
 * steps, so an upload needs credentials issued earlier and a download needs an earlier upload.
 */
import { createHmac, randomBytes } from 'node:crypto'
import { requireSignedFields } from '../../requestFields.ts'
import { RawResponse, Rejection, type MockRequest, type Routes } from '../../server.ts'

const BUCKET = 'live-comments'
const ENDPOINT = 'https://oss.velmor.example'

/** Credentials by security token. Each allows the upload of one file. */
const credentials = new Map<string, { keyId: string; secret: string; objectName: string }>()
const uploadedFiles = new Map<string, Blob>()

/** Returns credentials for the upload of one file, and the URL at which the file will be available. */
function createCredentials({ query: { fileName, resourceType } }: MockRequest) {
  // Allows one dot and no slash, so the name fits the single `:name` segment of the routes below:
  // `a-1.png` passes, `a/b.png` and `a.b.png` don't.
  if (!/^[\w-]+\.\w+$/.test(String(fileName))) return new Rejection('文件名不正确')
  const objectName = `${Number(resourceType) === 2 ? 'voice' : 'picture'}/${fileName}`
  // The sizes are in bytes, and hex doubles them to 16, 32 and 48 characters.
  const [keyId, secret, token] = [8, 16, 24].map((size) => randomBytes(size).toString('hex'))
  credentials.set(token!, { keyId: keyId!, secret: secret!, objectName })
  return {
    status: 200,
    msg: 'success',
    region: 'oss-local',
    bucketName: BUCKET,
    accessKeyId: keyId,
    accessKeySecret: secret,
    securityToken: token,
    endPoint: ENDPOINT,
    objectName: [objectName],
    fileUrl: [`https://${BUCKET}.oss.velmor.example/${objectName}`],
  }
}

/** Returns the signature that an upload request must have. */
function signatureOf({ method, headers }: MockRequest, objectName: string, secret: string) {
  // Sorting makes the signature independent of the order in which the headers arrive. The security
  // token is among them, so it is signed too.
  const ossHeaders = Object.keys(headers)
    .filter((name) => name.startsWith('x-oss-'))
    .sort()
    .map((name) => `${name}:${String(headers[name]).trim()}`)
  // A missing header still takes up an empty line. `x-oss-date` replaces `date` here and appears
  // again among `ossHeaders`.
  const text = [
    method,
    headers['content-md5'] ?? '',
    headers['content-type'] ?? '',
    headers['x-oss-date'] ?? headers.date ?? '',
    ...ossHeaders,
    `/${BUCKET}/${objectName}`,
  ].join('\n')
  return createHmac('sha1', secret).update(text).digest('base64')
}

const errorResponse = (code: string) =>
  new RawResponse(`<Error><Code>${code}</Code></Error>`, 'application/xml', 403)

function uploadFile(request: MockRequest) {
  const { params, headers, form } = request
  const objectName = `${params.folder}/${params.name}`
  // A missing header becomes the text `undefined`, which matches no hex token.
  const credential = credentials.get(String(headers['x-oss-security-token']))
  if (!credential || credential.objectName !== objectName) return errorResponse('AccessDenied')
  const signature = signatureOf(request, objectName, credential.secret)
  if (headers.authorization !== `OSS ${credential.keyId}:${signature}`) {
    return errorResponse('SignatureDoesNotMatch')
  }
  uploadedFiles.set(objectName, form.file as Blob)
  return new RawResponse('')
}

/**
 * Object store for the images and voice messages in comments. Pages upload them there directly, not through
 * the API.
 */
export default {
  'GET /liveapi/oss/getUploadInfo': requireSignedFields(
    'appId fileName resourceType userId',
    createCredentials,
  ),
  [`PUT ${BUCKET}.oss/:folder/:name`]: uploadFile,
  [`GET ${BUCKET}.oss/:folder/:name`]: async ({ params }) => {
    const file = uploadedFiles.get(`${params.folder}/${params.name}`)
    // An unknown name gives `undefined` instead of a response.
    return file && new RawResponse(Buffer.from(await file.arrayBuffer()), file.type)
  },
} satisfies Routes
