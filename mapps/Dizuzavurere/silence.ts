const pause = (kinds: string) => () => {
  for (const media of document.querySelectorAll<HTMLMediaElement>(kinds)) media.pause()
}

// The host calls these by name when the page is to be quiet.
Object.assign(window, { stopPlayAudio: pause('audio, video'), stopPlayVideo: pause('video') })
