import { hash } from 'node:crypto'
import type { Edition } from '../../../editions.ts'
import { hashId } from '../common.ts'
import { services } from '../services.ts'
import { imagePath } from './blocks.ts'

/** Returns the `appCode` of the mini-app for a service, which is also the name of the mini-app's folder. */
export const appCodeOf = (title: string) =>
  `RedesignVelmorMicro-service-${hash('md5', title).slice(0, 18)}`

const servicePageUrl = (id: string) => `https://www.velmor.example/services/${id}.html`

/** URLs of the services' mini-apps by their `appCode`. One mini-app has no URL yet. */
const appUrls = new Map(
  services.map(({ id, title }, index) => [
    appCodeOf(title),
    index === 12 ? '' : servicePageUrl(id),
  ]),
)
export const appUrlOf = (code: string) => appUrls.get(code)

/**
 * Functions that return the link fields of a service. Each stands for one way to open a service: as a web
 * page, mini-app, WeChat mini program, mini-app by alias, link, or mini program after a login. The services
 * use these functions in turn.
 */
const LINK_TYPES: ((service: (typeof services)[number]) => object)[] = [
  ({ id }) => ({ accessMode: 3, linkUrl: servicePageUrl(id) }),
  ({ id, title }) => ({ accessMode: 1, appCode: appCodeOf(title), linkUrl: servicePageUrl(id) }),
  ({ id, miniAppId }) => ({
    accessMode: 2,
    wxAppid: `wx${id.slice(0, 16)}`,
    linkUrl: servicePageUrl(id),
    originalUrl: `pages/index/index?from=app&id=${miniAppId}`,
  }),
  ({ id, miniAppId }) => ({ alias: miniAppId, linkUrl: servicePageUrl(id) }),
  ({ id }) => ({ type: 1, url: servicePageUrl(id) }),
  ({ id }) => ({
    type: 4,
    miniProgramId: `wx${id.slice(0, 16)}`,
    loginState: 1,
    miniProgramHomePage: 'pages/home/home.html',
    url: servicePageUrl(id),
  }),
]

/** Link fields of services that can't be opened, by the index of the service. */
const INVALID_LINKS: Record<number, object> = {
  8: { nativeCode: 'TBNW', accessMode: 3 },
  9: { accessMode: 2, originalUrl: 'pages/index/index' },
  10: { accessMode: 1, appCode: 'RedesignVelmorMicro-gone-000000000000000000' },
}

/** The services in the format that composed pages get from the API. */
const serviceRecords = services.map((service, index) => {
  const { id, title, icon = '' } = service
  const createLink = LINK_TYPES[index % LINK_TYPES.length]!
  return {
    id,
    icon: icon && imagePath(`icon/${/icon\/(\w+)/.exec(icon)![1]}`, index, 120, 120),
    // Old records have their title only in `text`.
    title: index % 5 === 4 ? '' : title,
    text: title,
    ...(INVALID_LINKS[index] ?? createLink(service)),
  }
})

export const findService = (id: unknown) => serviceRecords.find((service) => service.id === id)

/** Ids of categories of services. The API calls the categories classes. The last one contains no services. */
export const SERVICES = 4101
export const GOVERNMENT = 4102
export const EMPTY = 4103

const classes: Record<number, object[]> = {
  [SERVICES]: serviceRecords.slice(0, 17),
  [GOVERNMENT]: serviceRecords.slice(23, 35).map(({ title, text, ...record }, index) => ({
    ...record,
    name: title || text,
    ...(index === 0 && { bgImg: imagePath('city/hall', 'government', 340, 340) }),
  })),
  [EMPTY]: [],
}
export const servicesInClass = (classId: unknown) => classes[Number(classId)]

/** Returns the services that an edition's users need most: 7 in one edition, 20 in the others. */
export const commonServicesOf = ({ subdomain }: Edition) =>
  serviceRecords.slice(0, subdomain === 'orbeln' ? 7 : 20).map(({ title, text, ...record }) => ({
    ...record,
    name: title || text,
    siteId: hashId(`common/${record.id}`),
  }))

const LICENCE_NAMES = ['身份证', '社保卡', '驾驶证', '行驶证', '居住证', '结婚证']

/** Electronic licences, such as the driving licence, that users can show on their phone. */
export const licences = LICENCE_NAMES.map((name, index) => ({
  code: `licence-${index + 1}`,
  name,
  coverImageUrl: `https://www.velmor.example/licences/licence-${index + 1}/cover.svg`,
}))
