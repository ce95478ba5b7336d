import { formatDuration, formatTime, type Time } from 'kit/utils/format'

export { formatRelativeTime } from 'kit/utils/format'

/** As `2027-01-31`; what is no time gives "". */
export const formatDate = (time: Time) => formatTime(time, 'YYYY-MM-DD')

/** As `2027-01-31 08:05:00`; what is no time gives "". */
export const formatDateTime = (time: Time) => formatTime(time, 'YYYY-MM-DD HH:mm:ss')

/** Length of a recording as minutes and seconds: "62:05". */
export const formatMilliseconds = (milliseconds: number) => formatDuration(milliseconds / 1000)
