import { homeCounty } from '../../accounts'
import { frameOf, type Page } from '../pages'
import { screenOf, toast } from '../screens'
import { pickPlace, places } from '../screens/map'
import { state } from '../state'
import type { Methods } from './index'

export default {
  getLocation() {
    if (state.isLocated === 'denied') return
    if (!state.isLocated) return { latitude: 0, longitude: 0 }
    const { latitude, longitude } = places[state.isLocated === 'away' ? 1 : 0]!
    return { latitude, longitude, area: homeCounty }
  },
  goMapSelect: pickPlace,
  showToast: ({ title, message }: { title?: string; message?: string }) =>
    toast(title ?? message ?? ''),
  /** 1 is a dark clock, 2 a light one. */
  preferredStatusBarStyle({ statusBarStyle }: { statusBarStyle: number }, page: Page) {
    screenOf(frameOf(page)).classList.toggle('dark-top', statusBarStyle === 2)
  },
  /** Pages name the number themselves, or in `data`. */
  makeCall({ phoneNumber, data }: { phoneNumber?: string; data?: { phoneNumber: string } }) {
    const number = phoneNumber ?? data?.phoneNumber
    if (!number) throw new Error('没有电话号码')
    toast(`拨打 ${number}`)
  },
} satisfies Methods
