import { getStorage, setStorage } from 'kit/storage'
import { user } from 'kit/user'
import { tell } from '#events'
import { globalData } from '#globalData'

/** What became of a packet that was opened on this phone. */
interface PacketRecord {
  batchNo: string
  /** 4 held something, 5 nothing; others are the server's. */
  status: number
  /** Older records name nobody and count for everybody. */
  userId?: string
}

const KEY = `redpacket_record_${globalData.liveId}`

const readRecords = () => (getStorage<PacketRecord[]>(KEY) || []) as PacketRecord[]

/** What became of a packet for whoever is logged in; nothing when it was never opened. */
export const packetStatusOf = (batchNo: string) =>
  readRecords().find(
    (record) =>
      record.batchNo === batchNo && (!record.userId || record.userId === (user.value.id ?? '')),
  )?.status

/** Keeps what became of a packet, once that is settled. The first word counts. */
export function saveRedpacketReceivedRecord(batchNo: string, status: number) {
  if (!status || packetStatusOf(batchNo) !== undefined) return
  setStorage(KEY, [...readRecords(), { batchNo, status, userId: user.value.id }])
  tell('updateRedpacket', { batchNo, status })
}
