/*
 * Answers signed requests for online services, either with all groups or with the services whose
 * title matches a name. A name that isn't a string is refused, while one that matches nothing
 * gives an empty list.
 */
import { Refusal, type Family } from '../centre.ts'
import { signed } from '../signature.ts'
import { isFound } from './records/common.ts'
import { serviceGroups, services } from './records/services.ts'

/**
 * One handler stands behind two addresses, so a change here alters both answers.
 */
const listGroups = signed(() => ({ status: '200', list: serviceGroups }))

/** What people settle online. */
export default {
  'POST /miniprogramapi/api/service/getServiceListByName': signed(
    ({ form: { name } }) =>
      typeof name === 'string'
        ? { status: '200', list: services.filter(({ title }) => isFound(title, name)) }
        : new Refusal('缺少参数 name'),
    ['clientSign'],
  ),
  'POST /miniprogramapi/api/service/getAllServiceGroupAndService': listGroups,
  'POST /serviceapi/api/service/getLevelAndServiceList': listGroups,
} satisfies Family
