import { listOf, type ListResponse } from 'kit/api/responses'
import { files } from '#ahead'

/** A picture that leads somewhere, for as long as the editors want it. */
export interface Slide {
  pic: string
  linkUrl: string
  /** 1 is shown. */
  status: number
  beginTime: number
  endTime: number
}

export async function loadSlides(file: string) {
  const slides = await listOf(files.fetch<ListResponse<Slide>>(file))
  const now = Date.now()
  return slides?.filter(
    ({ status, beginTime, endTime }) => status === 1 && beginTime <= now && now <= endTime,
  )
}
