/** Id of the mini program that opens the page. */
export const MINI_PROGRAM_ID = 'wx3f8a1c5e7b924d06'

/** User agent of the web view in a WeChat mini program. */
export const miniProgramUserAgent =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 ' +
  `(KHTML, like Gecko) Mobile/15E148 MicroMessenger/8.0.49 miniProgram/${MINI_PROGRAM_ID}`

/**
 * Script that mocks the API of a WeChat mini program. Dialogs ask the user for permissions. Run it before
 * the page's own scripts.
 */
export const miniProgramScript = `{
  let codeCount = 0
  const toPhoneNumberResult = (isAllowed) => isAllowed
    ? {
        errMsg: 'getPhoneNumber:ok',
        code: 'phone-' + ++codeCount,
        encryptedData: btoa('138****0001'),
        iv: btoa(codeCount),
      }
    : { errMsg: 'getPhoneNumber:fail user deny' }
  /** Hides the page for a moment, as if the user opened another mini program and came back. */
  const hideBriefly = () => {
    const setHidden = (hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    setHidden(true)
    setTimeout(setHidden, 300, false)
  }
  window.wx = {
    getAccountInfoSync: () => ({ miniProgram: { appId: '${MINI_PROGRAM_ID}' } }),
    login: ({ success }) => success({ errMsg: 'login:ok', code: 'login-' + ++codeCount }),
    getPhoneNumber: ({ complete }) =>
      complete(toPhoneNumberResult(confirm('申请获取并验证你的手机号'))),
    navigateToMiniProgram({ appId, path = '', envVersion = 'release', success, fail }) {
      const method = 'navigateToMiniProgram:'
      if (!appId) return fail?.({ errMsg: method + 'fail invalid appid' })
      if (!confirm(['即将打开小程序', appId, envVersion, path].join('\\n'))) {
        return fail?.({ errMsg: method + 'fail cancel' })
      }
      success?.({ errMsg: method + 'ok' })
      setTimeout(hideBriefly)
    },
  }
}`

/** User agent of WeChat's browser, outside mini programs. */
export const weChatBrowserUserAgent = miniProgramUserAgent.replace(/ miniProgram.*/, '')

/**
 * Script that mocks the API of WeChat's browser. Run it before the page's own scripts. `wx.config` accepts
 * any signature. `wx.shared` contains the data that the page has set for sharing, by method name.
 */
export const weChatBrowserScript = `{
  const MAX_RECORDING_MS = 60000
  const readyCallbacks = []
  const errorCallbacks = []
  let isReady, recordingTimer, onRecordingEnd, fileCount = 0
  const toResult = (method, data) => ({ errMsg: method + ':ok', ...data })
  const toError = (method, reason) => ({ errMsg: method + ':fail ' + reason })
  const callLater = (callback, ...args) => callback && setTimeout(callback, 30, ...args)
  /** Ends the recording. Returns the id of the new file. */
  const finishRecording = () => {
    clearTimeout(recordingTimer)
    recordingTimer = undefined
    return 'voice-' + ++fileCount
  }
  const createShareMethod = (method) => ({ success, ...data }) => {
    if (!isReady) return
    wx.shared[method] = data
    callLater(success, toResult(method))
  }
  function drawPhoto() {
    const canvas = Object.assign(document.createElement('canvas'), { width: 300, height: 400 })
    const context = canvas.getContext('2d')
    context.fillStyle = '#7fb2d9'
    context.fillRect(0, 0, 300, 400)
    return canvas.toDataURL('image/jpeg')
  }
  window.wx = {
    shared: {},
    config({ appId, timestamp, nonceStr, signature }) {
      isReady = !!(appId && timestamp && nonceStr && signature)
      if (isReady) readyCallbacks.forEach((callback) => callLater(callback))
      else errorCallbacks.forEach((callback) => callLater(callback, toError('config', 'invalid signature')))
    },
    ready: (callback) => (isReady ? callLater(callback) : readyCallbacks.push(callback)),
    error: (callback) => errorCallbacks.push(callback),
    checkJsApi: ({ jsApiList, success }) =>
      callLater(success, { checkResult: Object.fromEntries(jsApiList.map((name) => [name, name in wx])) }),
    updateTimelineShareData: createShareMethod('updateTimelineShareData'),
    updateAppMessageShareData: createShareMethod('updateAppMessageShareData'),
    startRecord({ success, fail, cancel } = {}) {
      if (recordingTimer) return callLater(fail, toError('startRecord', 'recording'))
      if (!wx.isRecordingAllowed && !confirm('允许使用麦克风？')) return callLater(cancel)
      wx.isRecordingAllowed = true
      recordingTimer = setTimeout(
        () => onRecordingEnd?.({ localId: finishRecording() }),
        MAX_RECORDING_MS,
      )
      callLater(success, toResult('startRecord'))
    },
    stopRecord: ({ success, fail } = {}) =>
      recordingTimer
        ? callLater(success, toResult('stopRecord', { localId: finishRecording() }))
        : callLater(fail, toError('stopRecord', 'not recording')),
    onVoiceRecordEnd: ({ complete }) => {
      onRecordingEnd = complete
    },
    uploadVoice: ({ localId, success }) =>
      callLater(success, toResult('uploadVoice', { serverId: 'server-' + localId })),
    chooseImage: ({ success }) =>
      callLater(success, toResult('chooseImage', { localIds: ['photo-' + ++fileCount] })),
    /** Returns data with the wrong image type and with line breaks, as some phones do. */
    getLocalImgData: ({ success }) => {
      const localData = drawPhoto().replace('jpeg', 'jgp').replace(/(.{76})/g, '$1\\n')
      callLater(success, toResult('getLocalImgData', { localData }))
    },
  }
}`
