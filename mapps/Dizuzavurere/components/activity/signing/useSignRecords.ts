import { listOf } from 'kit/api/responses'
import { querySignByVolunteer } from '#api/signing'
import { useRecord } from '#useRecord'

/** When a volunteer was at an activity, day by day. */
export const useSignRecords = (enrolment: () => Parameters<typeof querySignByVolunteer>[0]) =>
  useRecord(
    () => listOf(querySignByVolunteer(enrolment())),
    () => Object.values(enrolment()),
  )
