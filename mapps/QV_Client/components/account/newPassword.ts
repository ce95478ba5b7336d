/** The field for a new password promises this rule. */
export const NEW_PASSWORD = '（6-14位字母和数字组合）'
export const MOST_SIGNS = 14

/** Why an account can't get this password. */
export function faultOf(password: string) {
  if (!password) return '请输入新密码'
  if (!/^[a-zA-Z0-9]{6,14}$/.test(password)) return '请输入正确的6-14位字母和数字密码组合'
}
