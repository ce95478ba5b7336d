/*
 * Answers calls about the phone itself: its location, messages, the status bar and dialling. The
 * location comes from `state.location`, not from the browser, and dialling only shows a message.
 */
import { homeCounty } from '../../accounts'
import { frameOf, type Page } from '../pages'
import { screenOf, showToast } from '../screens'
import { pickPlace, places } from '../screens/placePicker'
import { state } from '../state'
import type { HostMethods } from './index'

export default {
  getLocation() {
    // Returning `undefined` leaves the page without a response, whereas an unknown position is
    // answered with zeros and no `area`.
    if (state.location === 'denied') return
    if (state.location === 'unknown') return { latitude: 0, longitude: 0 }
    // `away` selects the second place; the values that remain select the first.
    const { latitude, longitude } = places[state.location === 'away' ? 1 : 0]!
    return { latitude, longitude, area: homeCounty }
  },
  goMapSelect: pickPlace,
  showToast: ({ title, message }: { title?: string; message?: string }) =>
    showToast(title ?? message ?? ''),
  /** Sets the text of the status bar to black (1) or white (2). */
  preferredStatusBarStyle({ statusBarStyle }: { statusBarStyle: number }, page: Page) {
    screenOf(frameOf(page)).classList.toggle('dark-top', statusBarStyle === 2)
  },
  /** Some pages send the phone number in `data`. */
  makeCall({ phoneNumber, data }: { phoneNumber?: string; data?: { phoneNumber: string } }) {
    const number = phoneNumber ?? data?.phoneNumber
    if (!number) throw new Error('没有电话号码')
    showToast(`拨打 ${number}`)
  },
} satisfies HostMethods
