import { settings } from '../../../settings.ts'
import { metresBetween, places } from '../../data/places.ts'
import { Rejection, RawResponse, type MockRequest, type Routes } from '../../server.ts'

/**
 * A simple version of the map service's script, with only the functions that the apps use:
 *
 *     velmorMap.createMap(element, { center: [longitude, latitude], zoom, pitch, rotation, zooms })
 *       // getZoom(), setZoomAndCenter(zoom, center), destroy()
 *     velmorMap.createMarker(map, { position, image, size: [width, height] }) // setPosition(position)
 *     velmorMap.createSearch({ pageSize, page }).searchNearBy(keyword, center, metres, (status, result) => …)
 *
 * `createMap` and `searchNearBy` throw an error unless the page has set `window.velmorMapCode`.
 */
const SCRIPT = `{
  const places = ${JSON.stringify(places)}
  const scale = (zoom) => (256 * 2 ** zoom) / 360
  const checkCode = () => {
    if (window.velmorMapCode !== '${settings.VITE_MAP_SCRIPT_CODE}') throw new Error('invalid code')
  }
  const SVG = 'http://www.w3.org/2000/svg'
  const addShape = (parent, name, attributes, text = '') => {
    const shape = document.createElementNS(SVG, name)
    for (const [key, value] of Object.entries(attributes)) shape.setAttribute(key, value)
    shape.textContent = text
    return parent.appendChild(shape)
  }

  function createMap(element, { center, zoom = 15, zooms = [2, 20] }) {
    checkCode()
    const canvas = addShape(element, 'svg', { style: 'display: block; width: 100%; height: 100%; background: #eef1ea' })
    const markers = new Set()
    const toPoint = ([longitude, latitude]) => {
      const { width, height } = element.getBoundingClientRect()
      const unit = scale(zoom)
      return [width / 2 + (longitude - center[0]) * unit, height / 2 - (latitude - center[1]) * unit * 1.1]
    }
    function draw() {
      canvas.textContent = ''
      for (let street = -20; street <= 20; street++) {
        const [x, y] = toPoint([102.711 + street * 0.003, 25.042 + street * 0.003])
        addShape(canvas, 'path', { d: 'M' + x + ' 0V4000M0 ' + y + 'H4000', stroke: '#fff', 'stroke-width': 6 })
      }
      for (const { name, longitude, latitude } of places) {
        const [x, y] = toPoint([longitude, latitude])
        addShape(canvas, 'circle', { cx: x, cy: y, r: 3, fill: '#7d9a83' })
        addShape(canvas, 'text', { x: x + 6, y: y + 4, 'font-size': 11, fill: '#5b6270' }, name)
      }
      for (const { image, size, position } of markers) {
        const [x, y] = toPoint(position)
        const [width, height] = size
        addShape(canvas, 'image', { href: image, width, height, x: x - width / 2, y: y - height })
      }
    }
    draw()
    return {
      markers,
      draw,
      getZoom: () => zoom,
      getCenter: () => center,
      setZoomAndCenter(newZoom, newCenter) {
        zoom = Math.min(zooms[1], Math.max(zooms[0], newZoom))
        center = newCenter
        draw()
      },
      destroy: () => canvas.remove(),
    }
  }

  function createMarker(map, options) {
    const marker = { ...options }
    map.markers.add(marker)
    map.draw()
    return {
      setPosition(position) {
        marker.position = position
        map.draw()
      },
    }
  }

  const createSearch = ({ pageSize = 10, page = 1 } = {}) => ({
    searchNearBy(keyword, center, radius, callback) {
      checkCode()
      const query = new URLSearchParams({ keyword, center, radius, pageSize, page })
      fetch('https://map.velmor.example/js/near?' + query)
        .then((response) => response.json())
        .then(({ list }) => (list.length ? callback('complete', { list }) : callback('no_data', {})))
        .catch(() => callback('error', 'FAILED'))
    },
  })

  window.velmorMap = { createMap, createMarker, createSearch }
}`

/**
 * Returns the `location` of a search result in one of the four formats that the real script uses. The
 * result at index 8 has none.
 */
function createLocation({ longitude, latitude }: (typeof places)[number], index: number) {
  if (index === 8) return {}
  const formats = [
    `${longitude},${latitude}`,
    { lng: longitude, lat: latitude },
    { longitude, latitude },
    { lng: String(longitude), lat: String(latitude) },
  ]
  return { location: formats[index % formats.length] }
}

/** Changes the names of some results, by index: one has unsafe markup, one a script, one is empty. */
const NAME_CHANGES: Record<number, (name: string) => string> = {
  1: (name) => `<span style="color: #f60; position: fixed" onclick="alert(1)">${name}</span>`,
  4: (name) => `${name}<script>document.title = '糟糕'</script>&nbsp;`,
  7: () => '',
}

function searchNearby({ query }: MockRequest) {
  const [longitude, latitude] = String(query.center).split(',').map(Number)
  if (!longitude || !latitude) return new Rejection('缺少中心点')
  const distanceTo = (place: (typeof places)[number]) => metresBetween(place, latitude, longitude)
  const nearbyPlaces = places
    .filter((place) => distanceTo(place) <= Number(query.radius))
    .sort((a, b) => distanceTo(a) - distanceTo(b))
  return {
    list: nearbyPlaces.slice(0, Number(query.pageSize)).map((place, index) => ({
      id: index === 5 ? '' : place.id,
      name: (NAME_CHANGES[index] ?? String)(place.name),
      ...(index % 2 ? { district: '五华区' } : { adname: '五华区' }),
      address: index === 2 ? place.name : place.address,
      ...createLocation(place, index),
    })),
  }
}

/** The map service's script for web pages, and the search that it uses. */
export default {
  'GET map/js/map.js': ({ query }) =>
    settings.VITE_MAP_SCRIPT!.endsWith(`=${String(query.key)}`)
      ? new RawResponse(SCRIPT, 'text/javascript')
      : new Rejection('INVALID_USER_KEY'),
  'GET map/js/near': searchNearby,
} satisfies Routes
