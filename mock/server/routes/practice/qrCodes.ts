import { renderSVG } from 'uqr'
import { RawResponse, Rejection, type Routes } from '../../server.ts'

/** The service that creates QR codes. Its URL is a setting, and can be on any server. */
export default {
  'GET */v1/create-qr-code/': ({ query: { data, size } }) => {
    const [, width, height] = /^(\d+)x(\d+)$/.exec(String(size)) ?? []
    if (!data || !width || !height) return new Rejection('缺少内容或尺寸')
    const svg = renderSVG(String(data)).replace('<svg', `<svg width="${width}" height="${height}"`)
    return new RawResponse(svg, 'image/svg+xml')
  },
} satisfies Routes
