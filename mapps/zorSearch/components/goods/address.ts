import type { SearchGoods } from '#api/search'
import { o2oPageBase } from '#editions'

const PAGES = '/statics/cloud-application-o2o-user-h5/pages'

/** Address of the page that sells the goods, which asks for its values in this order. */
export function goodsAddress({ id, merchantId, goodsSn, goodsOperateType }: SearchGoods) {
  const own = (value: string | number = '') => encodeURIComponent(value)
  const page =
    goodsOperateType === 1
      ? `e-commerce/goods/goodsDetail/index?merchantId=${own(merchantId)}&goodsSn=${own(goodsSn)}&backType=2`
      : `goods/goodsDetail/goodsDetail?goodsId=${own(id)}&goodsSn=${own(goodsSn)}&isShare=2`
  return `${o2oPageBase()}${PAGES}/${page}&hideTopView=1&isFullScreen=1`
}
