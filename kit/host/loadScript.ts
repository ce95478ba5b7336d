const loads = new Map<string, Promise<void>>()

/** Browsers treat `localhost` as secure without HTTPS. Development servers run there. */
const isSecure = ({ protocol, hostname }: URL) =>
  protocol === 'https:' || (protocol === 'http:' && /^(.+\.)?localhost$/.test(hostname))

/**
 * Adds a script to the page and resolves when the script has run. Doesn't add the same script twice, unless
 * it failed to load. Rejects if the script doesn't load within 15 seconds, or if its URL isn't secure.
 *
 * @param allowedOrigins rejects scripts from any other origin
 */
export async function loadScript(src: string, allowedOrigins?: string[]): Promise<void> {
  const url = new URL(src, location.href)
  if (!isSecure(url) || (allowedOrigins && !allowedOrigins.includes(url.origin))) {
    throw new Error(`Script refused: ${url.origin} is not allowed`)
  }
  let load = loads.get(url.href)
  if (!load) {
    load = isOnPage(url) ? Promise.resolve() : insertScript(src)
    loads.set(url.href, load)
    load.catch(() => loads.delete(url.href))
  }
  return load
}

const isOnPage = ({ href }: URL) => Array.from(document.scripts).some(({ src }) => src === href)

function insertScript(src: string) {
  const script = document.createElement('script')
  script.async = true
  script.charset = 'UTF-8'
  script.src = src
  return new Promise<void>((resolve, reject) => {
    const fail = () => {
      script.remove()
      reject(new Error(`Script did not load: ${src}`))
    }
    // Without a time limit of our own, browsers wait for minutes.
    const timeout = setTimeout(fail, 15_000)
    script.onerror = fail
    script.onload = () => {
      clearTimeout(timeout)
      resolve()
    }
    document.body.append(script)
  })
}
