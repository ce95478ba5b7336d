/*
 * Finds an upload by name and sends its content as a Buffer, under the media type of the file
 * itself.
 */
import { findUpload } from '../../data/uploads.ts'
import { RawResponse, type Routes } from '../../server.ts'

/** Files that users have uploaded. */
export default {
  'GET static/uploads/:name': async ({ params }) => {
    const file = findUpload(params.name!)
    return file && new RawResponse(Buffer.from(await file.arrayBuffer()), file.type)
  },
} satisfies Routes
