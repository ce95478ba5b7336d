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
  /** Id and key of its app on the cloud platform: 32 hexadecimal digits each. */
  cloudAppId: string
  cloudAppKey: string
}

const secret = (siteId: string, use: string) =>
  createHash('md5').update(`${use}:${siteId}`).digest('hex')

function edition(place: string, title: string, host: string, color: string): Edition {
  const setting = `VITE_SITE_${host.toUpperCase().replace('-', '_')}`
  const siteId = settings[setting] ?? secret(host, 'site') // no app tells those apart
  return {
    siteId,
    name: place + title,
    place,
    color,
    host,
    clientSign: secret(siteId, 'client'),
    apiSign: secret(siteId, 'api'),
    cloudAppId: secret(siteId, 'cloud app'),
    cloudAppKey: secret(siteId, 'cloud key'),
  }
}

/** The apps that the phone can be: one per media centre. The first is the plainest. */
export const editions = [
  edition('云岭', '融媒', 'medran', '#E02717'),
  edition('鹭港', '融媒', 'lurmos', '#1D5ABE'),
  edition('伊川', '新闻', 'iskard', '#D3492B'),
  edition('万拓', '传媒', 'vantor', '#0B7A75'),
  edition('奥林', '日报', 'orbeln', '#B3261E'),
  edition('澎湖', '在线', 'pelsor', '#0F6FC6'),
  edition('岑南', '新闻', 'vandemir', '#C8102E'),
  edition('泓远', '报业', 'brastel', '#1166BB'),
  edition('双溪', '参考', 'pvtr', '#A61C1C'),
  edition('文渊', '参考', 'pvtr-second', '#7A2E3A'),
  edition('法岚', '融媒', 'farune', '#2F6B3C'),
  edition('禾湾', '广电', 'holven', '#6A3FA0'),
  edition('桑台', '融媒', 'santel', '#C2571A'),
  edition('珂县', '发布', 'corvel', '#1F7A8C'),
  edition('渔浦', '新闻', 'umbris', '#34568B'),
  edition('泰林', '融媒', 'talvyn', '#B0413E'),
  edition('枫岭', '日报', 'ferrin', '#8A4B08'),
  edition('枫岭', '云端', 'ferrin-cloud', '#8A4B08'),
  edition('溯川', '融媒', 'rownel', '#B5472F'),
  edition('丹湖', '广电', 'jastel', '#2A6F97'),
  edition('北塬', '新闻', 'nordal', '#D72225'),
  edition('陶湾', '发布', 'torvan', '#2A2D77'),
  edition('海沃', '融媒', 'harvek', '#0086FF'),
  edition('万德', '融媒', 'vande', '#E61717'),
  edition('科林', '发布', 'kelwyn', '#0086FF'),
  edition('嘉田', '在线', 'galder', '#00B5F4'),
  edition('澳川', '日报', 'ostrel', '#003CA0'),
  edition('木荣', '人大', 'merrow', '#A8322A'),
  edition('柯滨', '无线', 'cobrin', '#DF5428'),
  edition('东苇', '融媒', 'dorvel', '#3282E6'),
  edition('卫溪', '新闻', 'wexley', '#257FEB'),
  edition('碧溪', '发布', 'brisco', '#ED3333'),
  edition('试验', '客户端', 'test', '#5B6770'),
]

const named = (name: string) => editions.find(({ host }) => host === name)!

/** The editions that show newcomers most. */
export const showcase = {
  /** Has a personal tab with all that belongs there, and pages of its own for television and radio. */
  phone: named('lurmos'),
  /** Has channels, tabs and a login on its web pages. */
  web: named('brastel'),
}

export const editionOf = (siteId: unknown) => editions.find((one) => one.siteId === siteId)
