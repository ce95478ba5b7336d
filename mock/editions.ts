import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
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

const COLORS: Record<string, string> = JSON.parse(
  readFileSync(resolve(import.meta.dirname, '../kit/host/editionColors.json'), 'utf8'),
)

/** Returns 32 hexadecimal digits, always the same for the same arguments. */
const createSecret = (owner: string, purpose: string) =>
  createHash('md5').update(`${purpose}:${owner}`).digest('hex')

function createEdition(region: string, suffix: string, subdomain: string): Edition {
  const colorKey = subdomain.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase())
  const settingName = `VITE_SITE_${subdomain.toUpperCase().replace('-', '_')}`
  // Mini-apps know only the site ids in the settings. All other editions can have any id.
  const siteId = settings[settingName] ?? createSecret(subdomain, 'site')
  return {
    siteId,
    name: region + suffix,
    region,
    color: COLORS[colorKey]!,
    subdomain,
    clientSign: createSecret(siteId, 'client'),
    apiSign: createSecret(siteId, 'api'),
    cloudAppId: createSecret(siteId, 'cloud app'),
    cloudAppKey: createSecret(siteId, 'cloud key'),
  }
}

/** All editions. The first has the fewest special features, and most e2e tests use it. */
export const editions = [
  createEdition('云岭', '融媒', 'medran'),
  createEdition('鹭港', '融媒', 'lurmos'),
  createEdition('伊川', '新闻', 'iskard'),
  createEdition('万拓', '传媒', 'vantor'),
  createEdition('奥林', '日报', 'orbeln'),
  createEdition('澎湖', '在线', 'pelsor'),
  createEdition('岑南', '新闻', 'vandemir'),
  createEdition('泓远', '报业', 'brastel'),
  createEdition('双溪', '参考', 'pvtr'),
  createEdition('文渊', '参考', 'pvtr-second'),
  createEdition('法岚', '融媒', 'farune'),
  createEdition('禾湾', '广电', 'holven'),
  createEdition('桑台', '融媒', 'santel'),
  createEdition('珂县', '发布', 'corvel'),
  createEdition('渔浦', '新闻', 'umbris'),
  createEdition('泰林', '融媒', 'talvyn'),
  createEdition('枫岭', '日报', 'ferrin'),
  createEdition('枫岭', '云端', 'ferrin-cloud'),
  createEdition('溯川', '融媒', 'rownel'),
  createEdition('丹湖', '广电', 'jastel'),
  createEdition('北塬', '新闻', 'nordal'),
  createEdition('陶湾', '发布', 'torvan'),
  createEdition('海沃', '融媒', 'harvek'),
  createEdition('万德', '融媒', 'vande'),
  createEdition('科林', '发布', 'kelwyn'),
  createEdition('嘉田', '在线', 'galder'),
  createEdition('澳川', '日报', 'ostrel'),
  createEdition('木荣', '人大', 'merrow'),
  createEdition('柯滨', '无线', 'cobrin'),
  createEdition('东苇', '融媒', 'dorvel'),
  createEdition('卫溪', '新闻', 'wexley'),
  createEdition('碧溪', '发布', 'brisco'),
  createEdition('试验', '客户端', 'test'),
]

const findBySubdomain = (subdomain: string) =>
  editions.find((edition) => edition.subdomain === subdomain)!

/** The editions that `npm start` opens, on the mock phone and as a website. They have the most features. */
export const demoEditions = {
  phone: findBySubdomain('lurmos'),
  web: findBySubdomain('brastel'),
}

export const findEdition = (siteId: unknown) =>
  editions.find((edition) => edition.siteId === siteId)
