/*
 * Checks which of three offers is picked at four moments, two of them exactly on a limit.
 */
import { expect, test } from 'vitest'
import { currentOffer } from './offers'

const offer = (merchantId: string, offerBegin: string, offerEnd: string) => ({
  merchantId,
  offerBegin,
  offerEnd,
  goodsOperateType: 0,
})

test('the first offer that holds now is shown, up to its last second', () => {
  const offers = [
    offer('over', '2027-01-01 08:00:00', '2027-01-05 08:00:00'),
    offer('now', '2027-1-5 08:00:00', '2027-01-09'),
    offer('too', '2027-01-01', '2027-02-01'),
  ]
  const shownAt = (time: string) => currentOffer(offers, new Date(time))?.merchantId
  // The third offer holds at this time too, but the first match in list order wins.
  expect(shownAt('2027-01-02T10:00:00')).toBe('over')
  expect(shownAt('2027-01-05T08:00:01')).toBe('now')
  // An end without a time means the start of that day, so the second offer has just run out.
  expect(shownAt('2027-01-09T00:00:00')).toBe('too')
  expect(shownAt('2027-02-01T00:00:00')).toBeUndefined()
})
