import { settings } from '../../../settings.ts'
import { metresBetween, places } from '../../data/places.ts'
import { Refusal, Reply, type Call, type Family } from '../../server.ts'

/**
 * The map service's script, of which only this much is played:
 *
 *     velmorMap.createMap(element, { center: [longitude, latitude], zoom, pitch, rotation, zooms })
 *       // getZoom(), setZoomAndCenter(zoom, center), destroy()
 *     velmorMap.createMarker(map, { position, image, size: [width, height] }) // setPosition(position)
 *     velmorMap.createSearch({ pageSize, page }).searchNearBy(keyword, center, metres, (status, result) => …)
 *
 * It does nothing without the code that the page must have put into `velmorMapCode` before.
 */
const SCRIPT = `{
  const places = ${JSON.stringify(places)}
  const scale = (zoom) => (256 * 2 ** zoom) / 360
  const check = () => {
    if (window.velmorMapCode !== '${settings.VITE_MAP_SCRIPT_CODE}') throw new Error('invalid code')
  }
  const SVG = 'http://www.w3.org/2000/svg'
  const draw = (parent, name, looks, text = '') => {
    const shape = document.createElementNS(SVG, name)
    for (const [key, value] of Object.entries(looks)) shape.setAttribute(key, value)
    shape.textContent = text
    return parent.appendChild(shape)
  }

  function createMap(element, { center, zoom = 15, zooms = [2, 20] }) {
    check()
    const sheet = draw(element, 'svg', { style: 'display: block; width: 100%; height: 100%; background: #eef1ea' })
    const markers = new Set()
    const toPoint = ([longitude, latitude]) => {
      const { width, height } = element.getBoundingClientRect()
      const unit = scale(zoom)
      return [width / 2 + (longitude - center[0]) * unit, height / 2 - (latitude - center[1]) * unit * 1.1]
    }
    function show() {
      sheet.textContent = ''
      for (let at = -20; at <= 20; at++) {
        const [x, y] = toPoint([102.711 + at * 0.003, 25.042 + at * 0.003])
        draw(sheet, 'path', { d: 'M' + x + ' 0V4000M0 ' + y + 'H4000', stroke: '#fff', 'stroke-width': 6 })
      }
      for (const { name, longitude, latitude } of places) {
        const [x, y] = toPoint([longitude, latitude])
        draw(sheet, 'circle', { cx: x, cy: y, r: 3, fill: '#7d9a83' })
        draw(sheet, 'text', { x: x + 6, y: y + 4, 'font-size': 11, fill: '#5b6270' }, name)
      }
      for (const { image, size, position } of markers) {
        const [x, y] = toPoint(position)
        const [width, height] = size
        draw(sheet, 'image', { href: image, width, height, x: x - width / 2, y: y - height })
      }
    }
    show()
    return {
      markers,
      show,
      getZoom: () => zoom,
      getCenter: () => center,
      setZoomAndCenter(wanted, point) {
        zoom = Math.min(zooms[1], Math.max(zooms[0], wanted))
        center = point
        show()
      },
      destroy: () => sheet.remove(),
    }
  }

  function createMarker(map, marker) {
    const own = { ...marker }
    map.markers.add(own)
    map.show()
    return {
      setPosition(position) {
        own.position = position
        map.show()
      },
    }
  }

  const createSearch = ({ pageSize = 10, page = 1 } = {}) => ({
    searchNearBy(keyword, center, radius, tell) {
      check()
      const query = new URLSearchParams({ keyword, center, radius, pageSize, page })
      fetch('https://map.velmor.example/js/near?' + query)
        .then((answer) => answer.json())
        .then(({ list }) => (list.length ? tell('complete', { list }) : tell('no_data', {})))
        .catch(() => tell('error', 'FAILED'))
    },
  })

  window.velmorMap = { createMap, createMarker, createSearch }
}`

/** Where a place lies, in the four ways in which the script tells it by turns; one has no place. */
function locationOf({ longitude, latitude }: (typeof places)[number], at: number) {
  if (at === 8) return {}
  const forms = [
    `${longitude},${latitude}`,
    { lng: longitude, lat: latitude },
    { longitude, latitude },
    { lng: String(longitude), lat: String(latitude) },
  ]
  return { location: forms[at % forms.length] }
}

/** The searched words stand out, some places are told in an unsafe way. */
const NAMES: Record<number, (name: string) => string> = {
  1: (name) => `<span style="color: #f60; position: fixed" onclick="alert(1)">${name}</span>`,
  4: (name) => `${name}<script>document.title = '糟糕'</script>&nbsp;`,
  7: () => '',
}

function listNear({ query }: Call) {
  const [longitude, latitude] = String(query.center).split(',').map(Number)
  if (!longitude || !latitude) return new Refusal('缺少中心点')
  const far = (place: (typeof places)[number]) => metresBetween(place, latitude, longitude)
  const near = places
    .filter((place) => far(place) <= Number(query.radius))
    .sort((one, other) => far(one) - far(other))
  return {
    list: near.slice(0, Number(query.pageSize)).map((place, at) => ({
      id: at === 5 ? '' : place.id,
      name: (NAMES[at] ?? String)(place.name),
      ...(at % 2 ? { district: '五华区' } : { adname: '五华区' }),
      address: at === 2 ? place.name : place.address,
      ...locationOf(place, at),
    })),
  }
}

/** Draws maps in web pages. */
export default {
  'GET map/js/map.js': ({ query }) =>
    settings.VITE_MAP_SCRIPT!.endsWith(`=${String(query.key)}`)
      ? new Reply(SCRIPT, 'text/javascript')
      : new Refusal('INVALID_USER_KEY'),
  'GET map/js/near': listNear,
} satisfies Family
