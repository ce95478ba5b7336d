import { createElement } from '../dom'
import { createIcon } from '../icons'
import { closeScreen, createScreen, openScreen } from '../screens'
import './placePicker.css'

export interface Place {
  address: string
  latitude: number
  longitude: number
}

/** Places on the map. The phone is at the first one, or at the second if `state.location` is `away`. */
export const places: Place[] = [
  { address: '云岭市人民公园东门', latitude: 25.0453, longitude: 102.7097 },
  { address: '云岭市图书馆', latitude: 25.0512, longitude: 102.7122 },
  { address: '湖滨社区服务中心', latitude: 25.0489, longitude: 102.7031 },
  { address: '文明实践站（青年路）', latitude: 25.0398, longitude: 102.7104 },
]

/** Lets the user pick a place on a map. Returns `undefined` if the user closes the screen. */
export const pickPlace = () =>
  new Promise<Place | undefined>((resolve) => {
    const pins = places.map((place) => {
      const pin = createElement(
        'button',
        {
          onclick() {
            resolve(place)
            closeScreen(screen)
          },
        },
        createIcon('pin'),
        place.address,
      )
      pin.style.left = `${(place.longitude - 102.7) * 5000}%`
      pin.style.top = `${(25.055 - place.latitude) * 5000}%`
      return pin
    })
    const map = createElement('div', { className: 'map' }, ...pins)
    const screen = createScreen({ title: '选择地点' }, map)
    screen.addEventListener('close', () => resolve(undefined))
    openScreen(screen)
  })
