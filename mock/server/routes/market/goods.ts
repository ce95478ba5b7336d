/*
 * Answers a goods search in a fixed order: it checks the tenant header, filters the shared list by
 * type and name, then cuts out the requested page.
 */
import { editions } from '../../../editions.ts'
import { matchesKeywords, paginate } from '../../data/common.ts'
import { goods } from '../../data/goods.ts'
import { Rejection, type Routes } from '../../server.ts'

/** The market's goods. The header `lesseecode` is optional, but must name an edition. */
export default {
  'POST market/shopapi/uvapi/goods/findGoodsByGroupId': ({ json, headers: { lesseecode } }) => {
    if (lesseecode && !editions.some(({ subdomain }) => subdomain === lesseecode)) {
      return new Rejection('租户不存在')
    }
    // The type is compared strictly, so a request with the string '1' doesn't match the number 1.
    const matchingGoods = goods.filter(
      ({ goodsOperateType, goodsName }) =>
        goodsOperateType === json.goodsOperateType && matchesKeywords(goodsName, json.goodsName),
    )
    return { status: 200, msg: '操作成功', ...paginate(matchingGoods, json) }
  },
} satisfies Routes
