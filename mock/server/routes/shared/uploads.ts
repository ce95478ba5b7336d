import { keptFile } from '../../data/uploads.ts'
import { Reply, type Family } from '../../server.ts'

/** What people sent, as others see it. */
export default {
  'GET static/uploads/:name': async ({ params }) => {
    const file = keptFile(params.name!)
    return file && new Reply(Buffer.from(await file.arrayBuffer()), file.type)
  },
} satisfies Family
