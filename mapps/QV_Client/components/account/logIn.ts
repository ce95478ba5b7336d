import { watch } from 'vue'
import { usePageStack } from 'kit/pages'
import { router } from '#router'

const isOpen = () =>
  usePageStack().value.some(({ route }) => route.path.startsWith('/pages/login/'))

/** Has people log in outside the host. Settles when they leave the login: what needed it then goes on. */
export async function logIn() {
  const isLeft = new Promise<void>((left) => {
    const stop = watch(isOpen, (is) => {
      if (is) return
      stop()
      left()
    })
  })
  await router.skipLogin()
  return isLeft
}
