import { editions } from '../../../editions.ts'
import { signOf } from '../../data/radio.ts'
import { badges } from '../../images/badges.ts'
import { draw } from '../../images/draw.ts'
import { logo, station } from '../../images/icon.ts'
import { Reply, type Call, type Family } from '../../server.ts'

const asPicture = (drawn?: string) => drawn && new Reply(drawn.trim(), 'image/svg+xml')

/** A side in pixels, or the usual one when none was asked for that a screen could show. */
const side = (asked: unknown, usual: number) =>
  Number(asked) >= 1 && Number(asked) <= 4000 ? Number(asked) : usual

const showBadge = ({ params: { name } }: Call) =>
  asPicture(Object.hasOwn(badges, name!) ? badges[name!]!() : undefined)

const showPicture = ({ params: { kind, seed }, query }: Call) =>
  asPicture(draw(kind!, seed!, side(query.w, 800), side(query.h, 450)))

/** Pictures, drawn when they are asked for. Every server has them. */
export default {
  'GET */pictures/logo/:host.svg': ({ params }) => {
    const edition = editions.find(({ host }) => host === params.host)
    return asPicture(edition && logo(edition.name, edition.color))
  },

  'GET */pictures/channel/:id.svg'({ params: { id } }) {
    const channel = signOf(id)
    return asPicture(channel && station(channel.name, channel.code))
  },

  'GET */pictures/:kind/:seed.svg': showPicture,
  'GET */pagecomposer/pictures/:kind/:seed.svg': showPicture,

  'GET */image/wechat_mini_program/:name.png': showBadge,
  'GET */image/client-h5/:name.png': showBadge,
} satisfies Family
