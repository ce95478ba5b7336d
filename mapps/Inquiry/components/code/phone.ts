/** What is wrong with the number of a mobile phone to which a code is sent, if anything is. */
export function phoneFault(phone: string) {
  if (!phone) return '请输入手机号'
  if (!/^1[3-9]\d{9}$/.test(phone)) return '手机号码格式错误'
}
