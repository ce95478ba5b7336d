import { editions } from '../../../editions.ts'
import { isFound, pageOf } from '../../data/common.ts'
import { goods } from '../../data/goods.ts'
import { Refusal, type Family } from '../../server.ts'

/** The market API, which knows by the header `lesseecode` whose goods are wanted. */
export default {
  'POST market/shopapi/uvapi/goods/findGoodsByGroupId': ({ json, headers: { lesseecode } }) => {
    if (lesseecode && !editions.some(({ host }) => host === lesseecode)) {
      return new Refusal('租户不存在')
    }
    const found = goods.filter(
      ({ goodsOperateType, goodsName }) =>
        goodsOperateType === json.goodsOperateType && isFound(goodsName, json.goodsName),
    )
    return { status: 200, msg: '操作成功', ...pageOf(found, json) }
  },
} satisfies Family
