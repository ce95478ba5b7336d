import { hash } from 'node:crypto'
import type { Edition } from '../../../editions.ts'
import { idOf } from '../common.ts'
import { services } from '../services.ts'
import { composed } from './blocks.ts'

/** Code of a small app, as its folder is called. */
export const codeOf = (title: string) =>
  `RedesignVelmorMicro-service-${hash('md5', title).slice(0, 18)}`

const webPageOf = (id: string) => `https://www.velmor.example/services/${id}.html`

/** Small apps by their codes, with their pages; one has none yet. */
const microApps = new Map(
  services.map(({ id, title }, at) => [codeOf(title), at === 12 ? '' : webPageOf(id)]),
)
export const addressOfApp = (code: string) => microApps.get(code)

/** The ways in which services open, by turns; the first of them works everywhere. */
const WAYS: ((service: (typeof services)[number]) => object)[] = [
  ({ id }) => ({ accessMode: 3, linkUrl: webPageOf(id) }),
  ({ id, title }) => ({ accessMode: 1, appCode: codeOf(title), linkUrl: webPageOf(id) }),
  ({ id, miniAppId }) => ({
    accessMode: 2,
    wxAppid: `wx${id.slice(0, 16)}`,
    linkUrl: webPageOf(id),
    originalUrl: `pages/index/index?from=app&id=${miniAppId}`,
  }),
  ({ id, miniAppId }) => ({ alias: miniAppId, linkUrl: webPageOf(id) }),
  ({ id }) => ({ type: 1, url: webPageOf(id) }),
  ({ id }) => ({
    type: 4,
    miniProgramId: `wx${id.slice(0, 16)}`,
    loginState: 1,
    miniProgramHomePage: 'pages/home/home.html',
    url: webPageOf(id),
  }),
]

/** Services that can't be opened, by their places. */
const DEAD: Record<number, object> = {
  8: { nativeCode: 'TBNW', accessMode: 3 },
  9: { accessMode: 2, originalUrl: 'pages/index/index' },
  10: { accessMode: 1, appCode: 'RedesignVelmorMicro-gone-000000000000000000' },
}

/** What citizens settle online, in the words of the composed pages. */
const records = services.map(({ id, title, icon = '' }, at) => ({
  id,
  icon: icon && composed(`icon/${/icon\/(\w+)/.exec(icon)![1]}`, at, 120, 120),
  /** Old records call it a text. */
  title: at % 5 === 4 ? '' : title,
  text: title,
  ...(DEAD[at] ?? WAYS[at % WAYS.length]!(services[at]!)),
}))

export const findService = (id: unknown) => records.find((one) => one.id === id)

export const SERVICES = 4101
export const GOVERNMENT = 4102
const EMPTY = 4103

/** Services by their class: more than a grid holds, those of the offices, and none. */
const classes: Record<number, object[]> = {
  [SERVICES]: records.slice(0, 17),
  [GOVERNMENT]: records.slice(23, 35).map(({ title, text, ...record }, at) => ({
    ...record,
    name: title || text,
    ...(at === 0 && { bgImg: composed('city/hall', 'government', 340, 340) }),
  })),
  [EMPTY]: [],
}
export const servicesOf = (classId: unknown) => classes[Number(classId)]

/** Common services of a site; the grid shows fifteen. */
export const commonServices = ({ host }: Edition) =>
  records.slice(0, host === 'orbeln' ? 7 : 20).map(({ title, text, ...record }) => ({
    ...record,
    name: title || text,
    siteId: idOf(`common/${record.id}`),
  }))

const LICENCES = ['身份证', '社保卡', '驾驶证', '行驶证', '居住证', '结婚证']

export const licences = LICENCES.map((name, at) => ({
  code: `licence-${at + 1}`,
  name,
  coverImageUrl: `https://www.velmor.example/licences/licence-${at + 1}/cover.svg`,
}))
