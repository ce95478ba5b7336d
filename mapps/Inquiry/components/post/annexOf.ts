import type { InquiryPost } from '#api/posts'
import type { AnnexFile } from '#api/questions'

const FILM = 2

/** What came with a post, as attachments are shown everywhere: pictures, or a film after its cover. */
export function annexOf({ files = [] }: InquiryPost): { type: 0 | 1; files: AnnexFile[] } {
  const [first] = files
  if (first?.fileType !== FILM) {
    return { type: 0, files: files.map(({ path }) => ({ filePath: path, fileType: 0 })) }
  }
  const film = { filePath: first.path, fileType: 1 }
  const cover = first.coverImg ? [{ filePath: first.coverImg, fileType: 0 }] : []
  return { type: 1, files: [...cover, film] }
}
