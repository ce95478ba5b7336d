/*
 * Turns a fixed list of places into pins on a map screen, and settles a promise with the pin
 * clicked or with `undefined` on close.
 */
import { make } from '../dom'
import { icon } from '../icons'
import { close, show, titled } from '../screens'
import './map.css'

export interface Place {
  address: string
  latitude: number
  longitude: number
}

/** Where the phone is, and places around it. */
export const places: Place[] = [
  { address: '云岭市人民公园东门', latitude: 25.0453, longitude: 102.7097 },
  { address: '云岭市图书馆', latitude: 25.0512, longitude: 102.7122 },
  { address: '湖滨社区服务中心', latitude: 25.0489, longitude: 102.7031 },
  { address: '文明实践站（青年路）', latitude: 25.0398, longitude: 102.7104 },
]

/** Lets a person pick a place on a map. Gives nothing when they give up. */
export const pickPlace = () =>
  new Promise<Place | undefined>((done) => {
    const pins = places.map((place) => {
      const pin = make(
        'button',
        {
          onclick() {
            done(place)
            close(screen)
          },
        },
        icon('pin'),
        place.address,
      )
      // The map spans 0.02 degrees each way, so longitude 102.7097 lands at 48.5%. Latitude is
      // subtracted because `top` grows downwards while north is up.
      pin.style.left = `${(place.longitude - 102.7) * 5000}%`
      pin.style.top = `${(25.055 - place.latitude) * 5000}%`
      return pin
    })
    const screen = titled({ title: '选择地点' }, make('div', { className: 'map' }, ...pins))
    // A pin calls `done(place)` before closing the screen, and a promise settles only once, so
    // this `undefined` can't replace a pick.
    screen.addEventListener('close', () => done(undefined))
    show(screen)
  })
