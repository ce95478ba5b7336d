import type { PracticeBase } from '#api/bases'
import { openWindow } from '#links'

export const nameOf = ({ name, baseName }: PracticeBase) => name || baseName || ''

export const canBook = ({ enableOrder }: PracticeBase) => Number(enableOrder) === 1

/** Leads to where people choose the day on which they want to come. */
export const openCalendar = (base: PracticeBase) =>
  openWindow('/practice-base-calendar', {
    id: base.id,
    name: nameOf(base),
    maxCount: Number(base.serviceNum) || 0,
  })
