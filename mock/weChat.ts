/** Id of the mini program whose web view is played. */
export const PROGRAM = 'wx3f8a1c5e7b924d06'

/** How the browser of a WeChat mini program's web view names itself. */
export const weChatAgent =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 ' +
  `(KHTML, like Gecko) Mobile/15E148 MicroMessenger/8.0.49 miniProgram/${PROGRAM}`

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
  /** The page is covered for a moment, until the person comes back from the other program. */
  const leave = () => {
    const turn = (hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    turn(true)
    setTimeout(turn, 300, false)
  }
  window.wx = {
    getAccountInfoSync: () => ({ miniProgram: { appId: '${PROGRAM}' } }),
    login: ({ success }) => success({ errMsg: 'login:ok', code: 'login-' + ++codes }),
    getPhoneNumber: ({ complete }) => complete(answerOf(confirm('申请获取并验证你的手机号'))),
    navigateToMiniProgram({ appId, path = '', envVersion = 'release', success, fail }) {
      const name = 'navigateToMiniProgram:'
      if (!appId) return fail?.({ errMsg: name + 'fail invalid appid' })
      if (!confirm(['即将打开小程序', appId, envVersion, path].join('\\n'))) {
        return fail?.({ errMsg: name + 'fail cancel' })
      }
      success?.({ errMsg: name + 'ok' })
      setTimeout(leave)
    },
  }
}`

/** How WeChat's own browser names itself. */
export const weChatBrowserAgent = weChatAgent.replace(/ miniProgram.*/, '')

/**
 * Plays what WeChat's browser offers to a web page that has set it up with a signature; to be run before
 * the page's scripts. `wx.shared` holds what would go out.
 */
export const weChatBrowserScript = `{
  const LIMIT = 60000
  const [ready, failed] = [[], []]
  let isReady, end, onEnd, files = 0
  const answer = (name, more) => ({ errMsg: name + ':ok', ...more })
  const refuse = (name, reason) => ({ errMsg: name + ':fail ' + reason })
  const later = (run, ...given) => run && setTimeout(run, 30, ...given)
  const stop = () => {
    clearTimeout(end)
    end = undefined
    return 'voice-' + ++files
  }
  const share = (name) => ({ success, ...card }) => {
    if (!isReady) return
    wx.shared[name] = card
    later(success, answer(name))
  }
  function drawPhoto() {
    const canvas = Object.assign(document.createElement('canvas'), { width: 300, height: 400 })
    const brush = canvas.getContext('2d')
    brush.fillStyle = '#7fb2d9'
    brush.fillRect(0, 0, 300, 400)
    return canvas.toDataURL('image/jpeg')
  }
  window.wx = {
    shared: {},
    config({ appId, timestamp, nonceStr, signature }) {
      isReady = !!(appId && timestamp && nonceStr && signature)
      if (isReady) ready.forEach((run) => later(run))
      else failed.forEach((run) => later(run, refuse('config', 'invalid signature')))
    },
    ready: (run) => (isReady ? later(run) : ready.push(run)),
    error: (run) => failed.push(run),
    checkJsApi: ({ jsApiList, success }) =>
      later(success, { checkResult: Object.fromEntries(jsApiList.map((name) => [name, name in wx])) }),
    updateTimelineShareData: share('updateTimelineShareData'),
    updateAppMessageShareData: share('updateAppMessageShareData'),
    startRecord({ success, fail, cancel } = {}) {
      if (end) return later(fail, refuse('startRecord', 'recording'))
      if (!wx.mayRecord && !confirm('允许使用麦克风？')) return later(cancel)
      wx.mayRecord = true
      end = setTimeout(() => onEnd?.({ localId: stop() }), LIMIT)
      later(success, answer('startRecord'))
    },
    stopRecord: ({ success, fail } = {}) =>
      end
        ? later(success, answer('stopRecord', { localId: stop() }))
        : later(fail, refuse('stopRecord', 'not recording')),
    onVoiceRecordEnd: ({ complete }) => (onEnd = complete),
    uploadVoice: ({ localId, success }) =>
      later(success, answer('uploadVoice', { serverId: 'server-' + localId })),
    chooseImage: ({ success }) =>
      later(success, answer('chooseImage', { localIds: ['photo-' + ++files] })),
    /** On some phones the data names a kind that doesn't exist, and has line breaks. */
    getLocalImgData: ({ success }) => {
      const localData = drawPhoto().replace('jpeg', 'jgp').replace(/(.{76})/g, '$1\\n')
      later(success, answer('getLocalImgData', { localData }))
    },
  }
}`
