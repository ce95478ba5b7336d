import { user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import { tell } from '#events'
import { globalData } from '#globalData'

/** What became of a packet that was opened on this phone. */
interface PacketRecord {
  batchNo: string
  /** 4 held something, 5 nothing; others are the server's. Older records may hold 0: not settled. */
  status: number
  /** Older records name nobody and count for everybody. */
  userId?: string
}

const KEY = `redpacket_record_${globalData.liveId}`

const readRecords = () =>
  ((getStorage<PacketRecord[]>(KEY) || []) as PacketRecord[]).filter(({ status }) => status)

const findStatus = (batchNo: string, viewer = '') =>
  readRecords().find(
    (record) => record.batchNo === batchNo && (!record.userId || record.userId === viewer),
  )?.status

/** What became of a packet for whoever is logged in; nothing when it was never opened. */
export const packetStatusOf = (batchNo: string) => findStatus(batchNo, user.value.id)

/**
 * Keeps what became of a packet, once that is settled. The first word counts. Somebody else may have
 * logged in since `userId` opened it.
 */
export function saveRedpacketReceivedRecord(
  batchNo: string,
  status: number,
  userId = user.value.id,
) {
  if (!status || findStatus(batchNo, userId)) return
  setStorage(KEY, [...readRecords(), { batchNo, status, userId }])
  if (userId === user.value.id) tell('updateRedpacket', { batchNo, status })
}
