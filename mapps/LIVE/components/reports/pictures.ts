import { openGallery } from 'kit/images/openGallery'
import type { LiveReport } from '#records'

const PICTURE = 1

export const picturesOf = ({ resources = [] }: LiveReport) =>
  resources.filter(({ type }) => type === PICTURE).map(({ path }) => path)

/** Shows a picture of a report, and from there all of the others. */
export function showPicture(reports: LiveReport[], report: LiveReport, index: number) {
  const before = reports.slice(0, reports.indexOf(report)).flatMap(picturesOf)
  return openGallery(reports.flatMap(picturesOf), before.length + index)
}
