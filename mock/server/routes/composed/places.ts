import { pageOf } from '../../data/common.ts'
import { composed } from '../../data/composed/blocks.ts'
import { metresBetween, places } from '../../data/places.ts'
import { webPage } from '../../html.ts'
import { createDice } from '../../images/pen.ts'
import { signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** What places are good for, by the codes of the map's editors, with a picture. The last has none. */
const SCOPES: Record<string, [name: string, words: RegExp, cover: string]> = {
  culture: ['文化场馆', /图书馆|书店|体育馆|文化馆|公园|乐园|小学/, 'town/stage'],
  everyday: ['便民服务', /中心|菜市场|医院|药店|地铁|公寓|咖啡|面馆/, 'town/market'],
  shelter: ['避暑纳凉', /纳凉/, 'city/hall'],
}

/** The nearest first for whoever says where they are. Nobody has measured the fourth of a kind. */
function listPlaces({ query }: Call) {
  const scope = SCOPES[String(query.scopeCodes)]
  if (!scope) return new Refusal('点位分类不存在')
  const [latitude, longitude] = [Number(query.latitude), Number(query.longitude)]
  const [scopeName, words, cover] = scope
  const found = places.filter(({ name }) => words.test(name))
  if (latitude && longitude) {
    const far = (place: (typeof places)[number]) => metresBetween(place, latitude, longitude)
    found.sort((one, other) => far(one) - far(other))
  }
  const rows = found.map((place, at) => ({
    ...place,
    scopeName,
    coverImg: at % 7 === 5 ? '' : composed(cover, place.id, 240, 240),
    ...(at === 3 && { latitude: null, longitude: null }),
  }))
  return { status: 200, msg: 'success', ...pageOf(rows, query) }
}

/** The weather by its codes: days, nights, rain, snow, haze and a warning. */
const SKIES = ['100', '101', '104', '150', '302', '305', '404', '501', '900', '1003']

const FORECAST = 'https://www.velmor.example/weather'

/** A town keeps its weather for the day. */
function tellWeather({ query }: Call) {
  const town = String(query.location)
  if (!/^\d{9}$/.test(town)) return new Refusal('城市编码无效')
  const dice = createDice(`${town}/${new Date().toDateString()}`)
  const now = { icon: dice.pick(SKIES), temp: String(Math.floor(dice.between(-4, 33))) }
  return { status: '200', now, fxLink: `${FORECAST}/${town}.html` }
}

/** What is near, and the weather there. */
export default {
  'GET /markerapi/api/location/getLocationListPage': signedWith(
    'pageNum pageSize scopeCodes longitude latitude',
    listPlaces,
  ),
  'GET /auxiliaryapi/api/weather/getNowWeatherByLocation': signedWith('location', tellWeather),
  'GET www/weather/:town.html': () => webPage('七日天气', '早晚凉，出门带件外套。'),
} satisfies Family
