/*
 * Answers searches and listings of city services from shared mock data behind a signature check,
 * and builds a web page for a single service.
 */
import { matchesKeywords } from '../../data/common.ts'
import { miniProgramGroups, serviceGroups, services } from '../../data/services.ts'
import { createWebPage } from '../../html.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

/**
 * Only the title is searched. A `name` that isn't a string gets a `Rejection` instead of a list.
 */
const searchServices = ({ form: { name } }: MockRequest) =>
  typeof name === 'string'
    ? { status: '200', list: services.filter(({ title }) => matchesKeywords(title, name)) }
    : new Rejection('缺少参数 name')

/** Online services of the city. */
export default {
  'POST /miniprogramapi/api/service/getServiceListByName': requireSignature(searchServices, [
    'clientSign',
  ]),
  'POST /miniprogramapi/api/service/getAllServiceGroupAndService': requireSignature(() => ({
    status: '200',
    list: miniProgramGroups,
  })),
  'POST /serviceapi/api/service/getLevelAndServiceList': requireSignature(() => ({
    status: '200',
    list: serviceGroups,
  })),
  'GET www/services/:id.html'({ params }) {
    const service = services.find(({ id }) => id === params.id)
    // With an unknown id, `find` gives `undefined`, which is returned as it is, so no page is
    // built.
    return service && createWebPage(service.title, '这项服务在网页上办理')
  },
} satisfies Routes
