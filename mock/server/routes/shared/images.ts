import { editions } from '../../../editions.ts'
import { findLiveChannel } from '../../data/radio.ts'
import { staticImages } from '../../images/staticImages.ts'
import { drawImage } from '../../images/drawImage.ts'
import { drawAppLogo, drawChannelLogo } from '../../images/icons.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

/** Returns a response with an SVG image, or `undefined` if there is no image. The status is then 404. */
const toImageResponse = (svg?: string) => svg && new RawResponse(svg.trim(), 'image/svg+xml')

/** Returns a requested width or height in pixels, or the default if it isn't from 1 to 4000. */
const parseSize = (value: unknown, defaultSize: number) =>
  Number(value) >= 1 && Number(value) <= 4000 ? Number(value) : defaultSize

const getStaticImage = ({ params: { name } }: MockRequest) =>
  toImageResponse(Object.hasOwn(staticImages, name!) ? staticImages[name!]!() : undefined)

const getIllustration = ({ params: { kind, seed }, query }: MockRequest) =>
  toImageResponse(drawImage(kind!, seed!, parseSize(query.w, 800), parseSize(query.h, 450)))

/** Images, which are drawn for each request. They have the same paths on all servers. */
export default {
  'GET */pictures/logo/:subdomain.svg': ({ params }) => {
    const edition = editions.find(({ subdomain }) => subdomain === params.subdomain)
    return toImageResponse(edition && drawAppLogo(edition.name, edition.color))
  },

  'GET */pictures/channel/:id.svg'({ params: { id } }) {
    const channel = findLiveChannel(id)
    return toImageResponse(channel && drawChannelLogo(channel.name, channel.code))
  },

  'GET */pictures/:kind/:seed.svg': getIllustration,
  'GET */pagecomposer/pictures/:kind/:seed.svg': getIllustration,

  'GET */image/wechat_mini_program/:name.png': getStaticImage,
  'GET */image/client-h5/:name.png': getStaticImage,
} satisfies Routes
