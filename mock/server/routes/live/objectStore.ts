import { createHmac, randomBytes } from 'node:crypto'
import { signedWith } from '../../requestFields.ts'
import { Refusal, Reply, type Call, type Family } from '../../server.ts'

const BUCKET = 'live-comments'
const ENDPOINT = 'https://oss.velmor.example'

/** Rights to write one object each, by the token that stands for them. */
const rights = new Map<string, { key: string; secret: string; object: string }>()
const objects = new Map<string, Blob>()

/** Lets somebody store one file. The rights stand at the top level of the answer. */
function grant({ query: { fileName, resourceType } }: Call) {
  if (!/^[\w-]+\.\w+$/.test(String(fileName))) return new Refusal('文件名不正确')
  const object = `${Number(resourceType) === 2 ? 'voice' : 'picture'}/${fileName}`
  const [key, secret, token] = [8, 16, 24].map((size) => randomBytes(size).toString('hex'))
  rights.set(token!, { key: key!, secret: secret!, object })
  return {
    status: 200,
    msg: 'success',
    region: 'oss-local',
    bucketName: BUCKET,
    accessKeyId: key,
    accessKeySecret: secret,
    securityToken: token,
    endPoint: ENDPOINT,
    objectName: [object],
    fileUrl: [`https://${BUCKET}.oss.velmor.example/${object}`],
  }
}

/** The signature that the usual clients of object stores put on a call. */
function signatureOf({ method, headers }: Call, object: string, secret: string) {
  const own = Object.keys(headers)
    .filter((name) => name.startsWith('x-oss-'))
    .sort()
    .map((name) => `${name}:${String(headers[name]).trim()}`)
  const date = headers['x-oss-date'] ?? headers.date ?? ''
  const lines = [method, headers['content-md5'] ?? '', headers['content-type'] ?? '', date, ...own]
  const text = [...lines, `/${BUCKET}/${object}`].join('\n')
  return createHmac('sha1', secret).update(text).digest('base64')
}

const refuse = (reason: string) =>
  new Reply(`<Error><Code>${reason}</Code></Error>`, 'application/xml', 403)

function store(call: Call) {
  const { folder, name } = call.params
  const object = `${folder}/${name}`
  const right = rights.get(String(call.headers['x-oss-security-token']))
  if (!right || right.object !== object) return refuse('AccessDenied')
  const sign = signatureOf(call, object, right.secret)
  if (call.headers.authorization !== `OSS ${right.key}:${sign}`) {
    return refuse('SignatureDoesNotMatch')
  }
  objects.set(object, call.form.file as Blob)
  return new Reply('')
}

/** Where voices and pictures of comments lie: pages write them there themselves. */
export default {
  'GET /liveapi/oss/getUploadInfo': signedWith('appId fileName resourceType userId', grant),
  [`PUT ${BUCKET}.oss/:folder/:name`]: store,
  [`GET ${BUCKET}.oss/:folder/:name`]: async ({ params }) => {
    const file = objects.get(`${params.folder}/${params.name}`)
    return file && new Reply(Buffer.from(await file.arrayBuffer()), file.type)
  },
} satisfies Family
