// Loaded when such a voice is played: it is large.
import Player from 'benz-amr-recorder'

/** Plays a voice as phones record it. `ended` settles when it has been heard. */
export async function play(address: string) {
  const answer = await fetch(address) // the player itself would take an error page for a voice
  if (!answer.ok) throw new Error('The voice is not there')
  const voice = new Player()
  await voice.initWithBlob(await answer.blob())
  const ended = new Promise<void>((done) => voice.onEnded(done))
  voice.play()
  return { stop: () => voice.stop(), ended }
}
