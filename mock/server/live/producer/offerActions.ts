import { minutesAgo } from '../../data/common.ts'
import { setPayout, type Payout } from '../redPackets.ts'
import { SECOND, type Activity, type Job, type Product, type RedPacket } from '../room.ts'
import { updateOffers } from '../roomFiles.ts'
import {
  CARD,
  createActivity,
  createCoupon,
  createLottery,
  createRedPacket,
  RAIN,
} from '../sampleOffers.ts'
import type { RoomControl } from './roomControl.ts'

/**
 * Actions for activities, coupons, red packets, lotteries, products and jobs. `position` is the place of an
 * item in its list, starting at 1.
 */
export function createOfferActions({ room, send, nextId, setConfigFlag }: RoomControl) {
  function publishRedPacket(redPacket: RedPacket, payout?: Payout) {
    setPayout(redPacket.batchNo, payout)
    updateOffers(room, 'redPackets', [...room.redPackets, redPacket])
    send('activity', 6, { ...redPacket, msgId: nextId() })
    return redPacket
  }

  /**
   * Marks the product or job that the streamer is explaining now. Position 0: the streamer has stopped
   * explaining.
   */
  function setCurrentItem(msgType: 'shop' | 'job', items: (Product | Job)[], position: number) {
    const previousItem = items.find(({ explaining }) => explaining)
    if (previousItem) {
      previousItem.explaining = 0
      send(msgType, 1, previousItem)
    }
    const item = items[position - 1]
    if (!item) return
    item.explaining = 1
    send(msgType, 0, item)
  }

  return {
    /** Adds a sample activity to the room and announces it in the chat. */
    publishActivity(position = room.activities.length + 1) {
      const activity = createActivity(room, position - 1)
      const others = room.activities.filter(({ id }) => id !== activity.id)
      updateOffers(room, 'activities', [...others, activity])
      const { id: activityId, activityName: name, activityCoverImg: coverImg, url } = activity
      send('activity', 0, {
        content: `主播发起了活动：${name}`,
        userName: '系统消息',
        extendData: JSON.stringify({
          activityId,
          name,
          coverImg,
          url,
          type: activity.activityType,
        }),
        msgId: nextId(),
        delFlag: 1,
        type: 5,
        createTime: minutesAgo(0),
      })
    },
    withdrawActivity(id = room.activities.at(-1)?.id) {
      const others = room.activities.filter((activity) => activity.id !== id)
      updateOffers(room, 'activities', others)
      send('activity', 0, { delFlag: 0, extendData: JSON.stringify({ activityId: id }) })
    },
    /** Changes fields of an activity. With `status` 2, the activity ends and is removed from the list. */
    updateActivity(changes: Partial<Activity> = {}, status: 1 | 2 = 1, position = 1) {
      const activity = room.activities[position - 1]
      if (!activity) return
      Object.assign(activity, changes)
      const others = room.activities.filter((other) => other !== activity)
      if (status === 2) updateOffers(room, 'activities', others)
      send('activity', 5, { ...activity, delFlag: 1, status })
    },
    /** Shows a system message in the chat. */
    addSystemNotice: (content: string) =>
      send('activity', 13, { msgId: nextId(), type: 13, userName: '系统消息', content }),
    /** Announces a coupon in the chat. Adds it to the room's coupons if it isn't there yet. */
    sendCoupon(position = 1) {
      const coupon = room.coupons[position - 1] ?? createCoupon(room, position - 1)
      const isOffered = room.coupons.some(({ id }) => id === coupon.id)
      if (!isOffered) updateOffers(room, 'coupons', [...room.coupons, coupon])
      send('activity', 1, {
        content: `给您发来一张优惠券：${coupon.name}`,
        userName: '系统消息',
        type: 9,
        createTime: minutesAgo(0),
        msgId: nextId(),
        extendData: JSON.stringify(coupon),
      })
    },
    withdrawCoupon(id = room.coupons.at(-1)?.id) {
      const others = room.coupons.filter((coupon) => coupon.id !== id)
      updateOffers(room, 'coupons', others)
      send('activity', 7, { couponId: id, showStatus: 0 })
    },
    setCouponsVisible: (isVisible = true) => setConfigFlag('showCoupon', isVisible, 'activity', 2),
    setActivitiesVisible: (isVisible = true) =>
      setConfigFlag('showActivity', isVisible, 'activity', 9),
    setRedPacketsVisible: (isVisible = true) =>
      setConfigFlag('showRedpack', isVisible, 'activity', 8),
    /** Sends a red packet that is shown as a card. Without a `payout`, everybody wins something. */
    sendRedPacket: (fields?: Partial<RedPacket>, payout?: Payout) =>
      publishRedPacket(createRedPacket(CARD, 0, fields), payout),
    /** Sends a red packet that is shown as rain. */
    sendRedPacketRain: (fields?: Partial<RedPacket>, payout?: Payout) =>
      publishRedPacket(createRedPacket(RAIN, 0, fields), payout),
    /** Announces a red packet. Viewers can open it after `seconds`, unless it is withdrawn before. */
    announceRedPacket(seconds = 60, isRain = false) {
      const redPacket = createRedPacket(isRain ? RAIN : CARD, seconds * SECOND)
      updateOffers(room, 'redPackets', [...room.redPackets, redPacket])
      send('activity', 4, redPacket)
      setTimeout(() => {
        if (!room.redPackets.includes(redPacket)) return
        send('activity', 6, { ...redPacket, msgId: nextId() })
      }, seconds * SECOND).unref()
      return redPacket
    },
    withdrawRedPackets() {
      updateOffers(room, 'redPackets', [])
      send('activity', 10)
    },
    startLottery(minutes = 5) {
      const lottery = createLottery(room, room.lotteries.length, minutes)
      updateOffers(room, 'lotteries', [...room.lotteries, lottery])
      send('activity', 14, lottery)
      return lottery
    },
    /** Ends a lottery and notifies the winners: the users who took part first. */
    endLottery(activityId = room.lotteries.at(-1)?.activityId) {
      const lottery = room.lotteries.find((candidate) => candidate.activityId === activityId)
      if (!lottery) return
      lottery.status = 2
      send('activity', 15, { activityId })
      const entries = [...(room.lotteryEntries.get(lottery.activityId) ?? [])]
      for (const [userId, entry] of entries.slice(0, lottery.winNum)) {
        entry.winStatus = 1
        send('activity', 12, { userId, userName: entry.userName }, userId)
      }
    },

    setShopVisible: (isVisible = true) =>
      setConfigFlag('showShop', isVisible, 'shop', isVisible ? 2 : 3),
    explainProduct: (position = 1) => setCurrentItem('shop', room.products, position),
    setJobsVisible: (isVisible = true) =>
      setConfigFlag('showJob', isVisible, 'job', isVisible ? 2 : 3),
    explainJob: (position = 1) => setCurrentItem('job', room.jobs, position),
  }
}
