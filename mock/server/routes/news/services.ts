import { isFound } from '../../data/common.ts'
import { programGroups, serviceGroups, services } from '../../data/services.ts'
import { webPage } from '../../html.ts'
import { Refusal, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

/** What people settle online. */
export default {
  'POST /miniprogramapi/api/service/getServiceListByName': signed(
    ({ form: { name } }) =>
      typeof name === 'string'
        ? { status: '200', list: services.filter(({ title }) => isFound(title, name)) }
        : new Refusal('缺少参数 name'),
    ['clientSign'],
  ),
  'POST /miniprogramapi/api/service/getAllServiceGroupAndService': signed(() => ({
    status: '200',
    list: programGroups,
  })),
  'POST /serviceapi/api/service/getLevelAndServiceList': signed(() => ({
    status: '200',
    list: serviceGroups,
  })),
  'GET www/services/:id.html'({ params }) {
    const service = services.find(({ id }) => id === params.id)
    return service && webPage(service.title, '这项服务在网页上办理')
  },
} satisfies Family
