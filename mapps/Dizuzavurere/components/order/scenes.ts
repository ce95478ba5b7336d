import type { OrderRecord } from '#api/orders'
import type { OrderScene } from '#modes'
import { EXPIRED, orderStatusText } from './orders'

/** A list of one's own; the catalogue of services is none. */
export type OwnScene = Exclude<OrderScene, 'service'>

interface Scene {
  /** What the time of an order is that of. */
  time: string
  emptyText: string
  /** What the reader can do next with an order. */
  next?: (order: OrderRecord) => string | false | undefined
}

const stateOf = ({ orderState, status }: OrderRecord) => Number(orderState ?? status)

export const SCENES: Record<OwnScene, Scene> = {
  'my-order': {
    time: '点单时间：',
    emptyText: '当前暂无点单记录呢～',
    next: (order) => stateOf(order) === 4 && !(Number(order.score) > 0) && '评分',
  },
  'my-service': { time: '发布时间：', emptyText: '当前暂无发布点单呢～' },
  dispatch: {
    time: '点单时间：',
    emptyText: '当前暂无待派单记录呢～',
    next: (order) => stateOf(order) === 1 && '派单',
  },
  receive: {
    time: '点单时间：',
    emptyText: '当前暂无点单记录呢～',
    next(order) {
      const userState = Number(order.userState)
      if (userState === 1 && stateOf(order) !== EXPIRED) return '接单'
      if (userState === 2) return '结单'
    },
  },
  appraise: {
    time: '完成时间：',
    emptyText: '当前暂无评单记录呢～',
    next: () => '评单',
  },
}

/** The title of an order tells how it stands. */
export function titleOf(order: OrderRecord, scene: OwnScene) {
  const state = scene === 'my-service' ? '' : orderStatusText(stateOf(order))
  return `${state && `【${state}】`}${order.name || order.serviceName || '--'}`
}
