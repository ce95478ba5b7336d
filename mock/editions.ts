import { createHash } from 'node:crypto'
import { settings } from './settings.ts'

/** A city's variant of the host app, with a server of its own. */
export interface Edition {
  /** 32 hexadecimal digits. */
  siteId: string
  name: string
  /** Name of the city or county, the first part of `name`. */
  region: string
  /** Theme colour. */
  color: string
  /** Subdomain of the edition's server: `<subdomain>.velmor.example`. */
  subdomain: string
  /** Secret with which mini-apps sign their requests. The host app gives it to them encrypted. */
  clientSign: string
  /** Another secret for signatures. It is part of the public site configuration. */
  apiSign: string
  /** Id and key of the edition on the cloud platform: 32 hexadecimal digits each. */
  cloudAppId: string
  cloudAppKey: string
}

/** Returns 32 hexadecimal digits, always the same for the same arguments. */
const createSecret = (owner: string, purpose: string) =>
  createHash('md5').update(`${purpose}:${owner}`).digest('hex')

function createEdition(region: string, suffix: string, subdomain: string, color: string): Edition {
  const setting = `VITE_SITE_${subdomain.toUpperCase().replace('-', '_')}`
  // Editions without a setting can have any id, because no mini-app treats them specially.
  const siteId = settings[setting] ?? createSecret(subdomain, 'site')
  return {
    siteId,
    name: region + suffix,
    region,
    color,
    subdomain,
    clientSign: createSecret(siteId, 'client'),
    apiSign: createSecret(siteId, 'api'),
    cloudAppId: createSecret(siteId, 'cloud app'),
    cloudAppKey: createSecret(siteId, 'cloud key'),
  }
}

/** All editions. The first has the fewest special features, and most e2e tests use it. */
export const editions = [
  createEdition('云岭', '融媒', 'medran', '#E02717'),
  createEdition('鹭港', '融媒', 'lurmos', '#1D5ABE'),
  createEdition('伊川', '新闻', 'iskard', '#D3492B'),
  createEdition('万拓', '传媒', 'vantor', '#0B7A75'),
  createEdition('奥林', '日报', 'orbeln', '#B3261E'),
  createEdition('澎湖', '在线', 'pelsor', '#0F6FC6'),
  createEdition('岑南', '新闻', 'vandemir', '#C8102E'),
  createEdition('泓远', '报业', 'brastel', '#1166BB'),
  createEdition('双溪', '参考', 'pvtr', '#A61C1C'),
  createEdition('文渊', '参考', 'pvtr-second', '#7A2E3A'),
  createEdition('法岚', '融媒', 'farune', '#2F6B3C'),
  createEdition('禾湾', '广电', 'holven', '#6A3FA0'),
  createEdition('桑台', '融媒', 'santel', '#C2571A'),
  createEdition('珂县', '发布', 'corvel', '#1F7A8C'),
  createEdition('渔浦', '新闻', 'umbris', '#34568B'),
  createEdition('泰林', '融媒', 'talvyn', '#B0413E'),
  createEdition('枫岭', '日报', 'ferrin', '#8A4B08'),
  createEdition('枫岭', '云端', 'ferrin-cloud', '#8A4B08'),
  createEdition('溯川', '融媒', 'rownel', '#B5472F'),
  createEdition('丹湖', '广电', 'jastel', '#2A6F97'),
  createEdition('北塬', '新闻', 'nordal', '#D72225'),
  createEdition('陶湾', '发布', 'torvan', '#2A2D77'),
  createEdition('海沃', '融媒', 'harvek', '#0086FF'),
  createEdition('万德', '融媒', 'vande', '#E61717'),
  createEdition('科林', '发布', 'kelwyn', '#0086FF'),
  createEdition('嘉田', '在线', 'galder', '#00B5F4'),
  createEdition('澳川', '日报', 'ostrel', '#003CA0'),
  createEdition('木荣', '人大', 'merrow', '#A8322A'),
  createEdition('柯滨', '无线', 'cobrin', '#DF5428'),
  createEdition('东苇', '融媒', 'dorvel', '#3282E6'),
  createEdition('卫溪', '新闻', 'wexley', '#257FEB'),
  createEdition('碧溪', '发布', 'brisco', '#ED3333'),
  createEdition('试验', '客户端', 'test', '#5B6770'),
]

const findBySubdomain = (subdomain: string) =>
  editions.find((edition) => edition.subdomain === subdomain)!

/** The editions with which `npm start` opens. They have the most features. */
export const demoEditions = {
  phone: findBySubdomain('lurmos'),
  web: findBySubdomain('brastel'),
}

export const findEdition = (siteId: unknown) =>
  editions.find((edition) => edition.siteId === siteId)
