import { createHash } from 'node:crypto'
import { settings } from './settings.ts'

export interface Edition {
  /** 32 hexadecimal digits. */
  siteId: string
  name: string
  /** The town or county that it serves. */
  place: string
  color: string
  /** Name of its host at the media centre: `<host>.velmor.example`. */
  host: string
  /** Secret of the requests that the host app lets a page sign. */
  clientSign: string
  /** Secret that the site information gives every page. */
  apiSign: string
}

const secret = (siteId: string, use: string) =>
  createHash('md5').update(`${use}:${siteId}`).digest('hex')

const edition = (
  place: string,
  title: string,
  host: string,
  color: string,
  siteId: string,
): Edition => ({
  siteId,
  name: place + title,
  place,
  color,
  host,
  clientSign: secret(siteId, 'client'),
  apiSign: secret(siteId, 'api'),
})

/** The apps that the phone can be: one per media centre. The first is the one it starts as. */
export const editions = [
  edition('云岭', '融媒', 'medran', '#E02717', settings.VITE_SITE_MEDRAN!),
  edition('鹭港', '融媒', 'lurmos', '#1D5ABE', settings.VITE_SITE_LURMOS!),
  edition('伊川', '新闻', 'iskard', '#D3492B', settings.VITE_SITE_ISKARD!),
  edition('万拓', '传媒', 'vantor', '#0B7A75', settings.VITE_SITE_VANTOR!),
  edition('奥林', '日报', 'orbeln', '#B3261E', settings.VITE_SITE_ORBELN!),
  edition('澎湖', '在线', 'pelsor', '#0F6FC6', settings.VITE_SITE_PELSOR!),
]

export const editionOf = (siteId: unknown) => editions.find((one) => one.siteId === siteId)
