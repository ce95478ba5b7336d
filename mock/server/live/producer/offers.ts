/*
 * Gives the producer's desk its actions for activities, coupons, packets, lotteries, goods and
 * jobs. An action that adds or withdraws something builds a new list, hands it to `offer` and only
 * then sends the message, so the change precedes its announcement. Explaining an item, changing an
 * activity and ending a lottery instead alter the entry itself, which stays the same object in its
 * list. The timer of an announced packet depends on that identity too.
 */
import { minutesAgo } from '../../data/common.ts'
import { offer } from '../files.ts'
import { activity, CARD, coupon, lottery, packet, RAIN } from '../offers.ts'
import { fillPurse, type Purse } from '../purses.ts'
import { SECOND, type Activity, type Goods, type Job, type Packet } from '../room.ts'
import type { Control } from './control.ts'

/** What viewers can win, buy or apply for. Goods and jobs go by their places, from 1. */
export function runOffers({ room, send, nextId, setSwitch }: Control) {
  // Fills the purse before the message goes out, because viewers may open the packet as soon as
  // they hear of it. The `msgId` goes only into the sent copy, not into the packet in the list.
  function openPacket(opened: Packet, purse?: Purse) {
    fillPurse(opened.batchNo, purse)
    offer(room, 'packets', [...room.packets, opened])
    send('activity', 6, { ...opened, msgId: nextId() })
    return opened
  }

  // At most one message ends the old explanation and one starts the new. Place 0, or one past the
  // end, finds no item, so the call only ends what was being explained.
  function setExplained(kind: 'shop' | 'job', offers: (Goods | Job)[], place: number) {
    const before = offers.find(({ explaining }) => explaining)
    if (before) {
      before.explaining = 0
      send(kind, 1, before)
    }
    // Hides the imported `offer` within this function: here the name means the item.
    const offer = offers[place - 1]
    if (!offer) return
    offer.explaining = 1
    send(kind, 0, offer)
  }

  return {
    publishActivity(place = room.activities.length + 1) {
      const one = activity(room, place - 1)
      // An activity with the same id is replaced and moves to the end, so publishing it twice
      // leaves one entry. With two activities the default place is 3, which asks for index 2.
      offer(room, 'activities', [...room.activities.filter(({ id }) => id !== one.id), one])
      const { id: activityId, activityName: name, activityCoverImg: coverImg, url } = one
      const extendData = JSON.stringify({ activityId, name, coverImg, url, type: one.activityType })
      const notice = { content: `主播发起了活动：${name}`, userName: '系统消息', extendData }
      const msgId = nextId()
      send('activity', 0, { ...notice, msgId, delFlag: 1, type: 5, createTime: minutesAgo(0) })
    },
    withdrawActivity(id = room.activities.at(-1)?.id) {
      const others = room.activities.filter((one) => one.id !== id)
      offer(room, 'activities', others)
      send('activity', 0, { delFlag: 0, extendData: JSON.stringify({ activityId: id }) })
    },
    /** Changes an activity in every place in which it stands; `status` 2 ends it. */
    changeActivity(change: Partial<Activity> = {}, status: 1 | 2 = 1, place = 1) {
      const changed = room.activities[place - 1]
      if (!changed) return
      Object.assign(changed, change)
      // Compares objects, not ids, since `change` may have overwritten the id.
      const others = room.activities.filter((one) => one !== changed)
      if (status === 2) offer(room, 'activities', others)
      send('activity', 5, { ...changed, delFlag: 1, status })
    },
    /** A line in the chat that belongs to nobody. */
    notify: (content: string) =>
      send('activity', 13, { msgId: nextId(), type: 13, userName: '系统消息', content }),
    pushCoupon(place = 1) {
      // A place that is taken announces that coupon again; a free one creates a coupon. With two
      // in the list, place 2 resends the second, while place 3 creates one from index 2.
      const one = room.coupons[place - 1] ?? coupon(room, place - 1)
      const isOffered = room.coupons.some(({ id }) => id === one.id)
      if (!isOffered) offer(room, 'coupons', [...room.coupons, one])
      const content = `给您发来一张优惠券：${one.name}`
      const notice = { content, userName: '系统消息', type: 9, createTime: minutesAgo(0) }
      const msgId = nextId()
      send('activity', 1, { ...notice, msgId, extendData: JSON.stringify(one) })
    },
    withdrawCoupon(id = room.coupons.at(-1)?.id) {
      const others = room.coupons.filter((one) => one.id !== id)
      offer(room, 'coupons', others)
      send('activity', 7, { couponId: id, showStatus: 0 })
    },
    showCoupons: (isOn = true) => setSwitch('showCoupon', isOn, 'activity', 2),
    showActivities: (isOn = true) => setSwitch('showActivity', isOn, 'activity', 9),
    showPackets: (isOn = true) => setSwitch('showRedpack', isOn, 'activity', 8),
    /** Sends a card, which holds something for everybody unless the purse says otherwise. */
    sendPacket: (given?: Partial<Packet>, purse?: Purse) =>
      openPacket(packet(CARD, 0, given), purse),
    sendRain: (given?: Partial<Packet>, purse?: Purse) => openPacket(packet(RAIN, 0, given), purse),
    /** Announces a packet that opens after some seconds: a card, or a rain. */
    announcePacket(seconds = 60, isRain = false) {
      const announced = packet(isRain ? RAIN : CARD, seconds * SECOND)
      offer(room, 'packets', [...room.packets, announced])
      send('activity', 4, announced)
      // Looks again when the time is up: a packet that has left the list by then is not opened.
      const open = () =>
        room.packets.includes(announced) && send('activity', 6, { ...announced, msgId: nextId() })
      // `unref` keeps a waiting packet from holding the Node process open.
      setTimeout(open, seconds * SECOND).unref()
      return announced
    },
    withdrawPackets() {
      offer(room, 'packets', [])
      send('activity', 10)
    },
    startLottery(minutes = 5) {
      const started = lottery(room, room.lotteries.length, minutes)
      offer(room, 'lotteries', [...room.lotteries, started])
      send('activity', 14, started)
      return started
    },
    endLottery(activityId = room.lotteries.at(-1)?.activityId) {
      const ended = room.lotteries.find((one) => one.activityId === activityId)
      if (!ended) return
      ended.status = 2
      send('activity', 15, { activityId })
      // Winners are the first `winNum` who joined, in the order of the entries: with five entries
      // and `winNum` 2, the first two. Each message is addressed to one user, so `send` doesn't
      // keep it among the room's remembered messages.
      const joined = [...(room.joined.get(ended.activityId) ?? [])]
      for (const [userId, one] of joined.slice(0, ended.winNum)) {
        one.winStatus = 1
        send('activity', 12, { userId, userName: one.userName }, userId)
      }
    },

    // Shop and jobs have separate operations for on (2) and off (3); the switches for coupons,
    // activities and packets use one operation and tell the state by the value sent.
    showShop: (isOn = true) => setSwitch('showShop', isOn, 'shop', isOn ? 2 : 3),
    explainGoods: (place = 1) => setExplained('shop', room.goods, place),
    showJobs: (isOn = true) => setSwitch('showJob', isOn, 'job', isOn ? 2 : 3),
    explainJob: (place = 1) => setExplained('job', room.jobs, place),
  }
}
