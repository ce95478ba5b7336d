const APP = 'wx3f8a1c5e7b924d06'

/** How the browser of a WeChat mini program's web view names itself. */
export const weChatAgent =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 ' +
  `(KHTML, like Gecko) Mobile/15E148 MicroMessenger/8.0.49 miniProgram/${APP}`

/**
 * Plays a mini program that lends the page in its web view its own rights; to be run before the
 * page's scripts. A dialog asks whether the page may know the phone.
 */
export const weChatScript = `{
  let codes = 0
  const answerOf = (isAllowed) => isAllowed
    ? {
        errMsg: 'getPhoneNumber:ok',
        code: 'phone-' + ++codes,
        encryptedData: btoa('138****0001'),
        iv: btoa(codes),
      }
    : { errMsg: 'getPhoneNumber:fail user deny' }
  window.wx = {
    getAccountInfoSync: () => ({ miniProgram: { appId: '${APP}' } }),
    login: ({ success }) => success({ errMsg: 'login:ok', code: 'login-' + ++codes }),
    getPhoneNumber: ({ complete }) => complete(answerOf(confirm('申请获取并验证你的手机号'))),
  }
}`
