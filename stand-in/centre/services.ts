import { Refusal, type Family } from '../centre.ts'
import { signed } from '../signature.ts'
import { isFound } from './records/common.ts'
import { services } from './records/services.ts'

/** The services that the host opens as mini programs. */
export default {
  'POST /miniprogramapi/api/service/getServiceListByName': signed(
    ({ form: { name } }) =>
      typeof name === 'string'
        ? { status: '200', list: services.filter(({ title }) => isFound(title, name)) }
        : new Refusal('缺少参数 name'),
    ['clientSign'],
  ),
} satisfies Family
