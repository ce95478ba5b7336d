import type { UserInfo } from '#api/user'

/** What stands for the reader; who came by another app's login has no name yet. */
export const readerName = ({ username }: UserInfo) => username || '未设置昵称'
