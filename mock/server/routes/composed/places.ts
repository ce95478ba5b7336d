import { paginate } from '../../data/common.ts'
import { imagePath } from '../../data/composed/blocks.ts'
import { metresBetween, places, type Place } from '../../data/places.ts'
import { createWebPage } from '../../html.ts'
import { createRandom } from '../../random.ts'
import { requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/**
 * Types of places by `scopeCodes`. A place belongs to a type if the regular expression `names` matches the
 * place's name. The last type has no places.
 */
const SCOPES: Record<string, [name: string, names: RegExp, image: string]> = {
  culture: ['文化场馆', /图书馆|书店|体育馆|文化馆|公园|乐园|小学/, 'town/stage'],
  everyday: ['便民服务', /中心|菜市场|医院|药店|地铁|公寓|咖啡|面馆/, 'town/market'],
  shelter: ['避暑纳凉', /纳凉/, 'city/hall'],
}

/** Lists places of a type, the nearest first if the request has coordinates. */
function listPlaces({ query }: MockRequest) {
  const scope = SCOPES[String(query.scopeCodes)]
  if (!scope) return new Rejection('点位分类不存在')
  const [latitude, longitude] = [Number(query.latitude), Number(query.longitude)]
  const [scopeName, names, image] = scope
  const placesOfType = places.filter(({ name }) => names.test(name))
  if (latitude && longitude) {
    const distanceTo = (place: Place) => metresBetween(place, latitude, longitude)
    placesOfType.sort((a, b) => distanceTo(a) - distanceTo(b))
  }
  const records = placesOfType.map((place, index) => ({
    ...place,
    scopeName,
    coverImg: index % 7 === 5 ? '' : imagePath(image, place.id, 240, 240),
    // The coordinates of one place are unknown.
    ...(index === 3 && { latitude: null, longitude: null }),
  }))
  return { status: 200, msg: 'success', ...paginate(records, query) }
}

/** Codes of weather icons: sun, clouds, moon, thunder, rain, sleet, fog, heat and a warning. */
const WEATHER_ICONS = ['100', '101', '104', '150', '302', '305', '404', '501', '900', '1003']

const FORECAST_URL = 'https://www.velmor.example/weather'

/** Returns the weather of a town, which stays the same all day. */
function getWeather({ query }: MockRequest) {
  const townCode = String(query.location)
  if (!/^\d{9}$/.test(townCode)) return new Rejection('城市编码无效')
  const random = createRandom(`${townCode}/${new Date().toDateString()}`)
  const icon = random.pick(WEATHER_ICONS)
  const temp = String(Math.floor(random.between(-4, 33)))
  return { status: '200', now: { icon, temp }, fxLink: `${FORECAST_URL}/${townCode}.html` }
}

/** Places nearby and the weather, for composed pages. */
export default {
  'GET /markerapi/api/location/getLocationListPage': requireSignedFields(
    'pageNum pageSize scopeCodes longitude latitude',
    listPlaces,
  ),
  'GET /auxiliaryapi/api/weather/getNowWeatherByLocation': requireSignedFields(
    'location',
    getWeather,
  ),
  'GET www/weather/:town.html': () => createWebPage('七日天气', '早晚凉，出门带件外套。'),
} satisfies Routes
