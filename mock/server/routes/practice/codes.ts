import { renderSVG } from 'uqr'
import { Refusal, Reply, type Family } from '../../server.ts'

/** The service that draws codes to scan, wherever the deployment has it. */
export default {
  'GET */v1/create-qr-code/': ({ query: { data, size } }) => {
    const [, width, height] = /^(\d+)x(\d+)$/.exec(String(size)) ?? []
    if (!data || !width || !height) return new Refusal('缺少内容或尺寸')
    const drawn = renderSVG(String(data)).replace(
      '<svg',
      `<svg width="${width}" height="${height}"`,
    )
    return new Reply(drawn, 'image/svg+xml')
  },
} satisfies Family
