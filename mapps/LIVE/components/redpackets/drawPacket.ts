import { HEIGHT, WIDTH } from './field'

/** Height of the packet itself, below the light that it leaves behind. */
const BODY = 58

/** Draws a falling packet once, so that every frame only copies it. */
export function drawPacket() {
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT })
  const surface = canvas.getContext('2d')!
  const top = HEIGHT - BODY

  const light = surface.createLinearGradient(0, 0, 0, top + 10)
  light.addColorStop(0, 'rgba(255, 214, 120, 0)')
  light.addColorStop(1, 'rgba(255, 214, 120, 0.7)')
  surface.fillStyle = light
  surface.fillRect(8, 0, WIDTH - 16, top + 10)

  surface.lineJoin = 'round'
  surface.lineWidth = 6
  surface.fillStyle = surface.strokeStyle = '#e23a2e'
  surface.fillRect(3, top + 3, WIDTH - 6, BODY - 6)
  surface.strokeRect(3, top + 3, WIDTH - 6, BODY - 6)

  surface.beginPath()
  surface.ellipse(WIDTH / 2, top + 4, WIDTH / 2 - 1, 20, 0, 0, Math.PI)
  surface.fillStyle = '#f4574a'
  surface.fill()

  surface.beginPath()
  surface.arc(WIDTH / 2, top + 24, 9, 0, 2 * Math.PI)
  surface.fillStyle = '#ffd977'
  surface.fill()
  surface.fillStyle = '#c9302c'
  surface.font = 'bold 12px sans-serif'
  surface.textAlign = 'center'
  surface.textBaseline = 'middle'
  surface.fillText('¥', WIDTH / 2, top + 25)
  return canvas
}
