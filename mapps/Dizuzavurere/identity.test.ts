/*
 * Checks how the reader's roles follow logins, with the platform's answers mocked. The identity
 * and its watchers belong to the module, so they outlive a test: once `followIdentity` has run,
 * each later login to another user clears the identity and asks again by itself. Tests therefore
 * log in under an id of their own.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { ResultPair } from 'kit/http'
import { setUser } from 'kit/user'
import { fetchCpcUserInfo, type CpcUserInfo } from '#api/user'
import { askIdentity, followIdentity, identity, identityState, isVolunteer, own } from '#identity'

vi.mock('#api/user', () => ({ fetchCpcUserInfo: vi.fn() }))
const ask = vi.mocked(fetchCpcUserInfo)
afterEach(() => ask.mockReset())

const logIn = (id: string, phoneNum = `phone of ${id}`) => setUser({ id, info: { id, phoneNum } })
type Answer = ResultPair<CpcUserInfo>
const known = (info: CpcUserInfo): Answer => [info, undefined]

test('what a former reader is counts for nobody else, and callers share a question', async () => {
  let answer!: (answer: Answer) => void
  // Holds the first answer back, so that the reader can change while the question is still open.
  ask.mockReturnValueOnce(
    new Promise((told) => {
      answer = told
    }),
  )
  logIn('a')
  followIdentity()
  const [one, other] = [askIdentity(), askIdentity()]
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())

  ask.mockResolvedValue(known({ org: { id: 'o', userId: 'm', roleType: 3, isParty: 1 } }))
  logIn('b')
  // The answer for "a" arrives after "b" has logged in. The keys differ by then, so it is thrown
  // away and both callers get what is asked anew for "b".
  answer(known({ vt: { id: 'volunteer of a' } }))
  expect(await one).toEqual(await other)
  expect(isVolunteer.value).toBe(false)
  expect(own.value).toMatchObject({ userId: 'b', managerId: 'm', volunteerId: '', isParty: 1 })
})

test('an identity that does not load is unknown, not missing', async () => {
  // An error without `isPermanent` stays an error, whereas a permanent one becomes an identity
  // without roles.
  ask.mockResolvedValue([undefined, {}])
  logIn('c')
  expect(await askIdentity()).toBeUndefined()
  expect(identity.value).toBeUndefined()
  expect(identityState.value).toBe('failed')
  ask.mockResolvedValue(known({ vt: { id: 'v' } }))
  await askIdentity()
  expect(identityState.value).toBe('ready')
})

test('the platform is not asked about somebody without a phone', async () => {
  logIn('d', '')
  expect(await askIdentity()).toEqual({})
  expect(ask).not.toHaveBeenCalled()
})

test('a user whom the platform does not know has no roles, and can apply for one', async () => {
  ask.mockResolvedValue([undefined, { status: 500, msg: '用户不存在', isPermanent: true }])
  logIn('g')
  expect(await askIdentity()).toEqual({})
  expect(identityState.value).toBe('ready')
})

test('who binds a phone stays known until the platform has told what they are by it', async () => {
  logIn('e', '')
  await askIdentity()
  let answer!: (answer: Answer) => void
  ask.mockResolvedValue(known({}))
  // The single answer goes before the lasting one set above, so the first question waits while
  // later ones get {}.
  ask.mockReturnValueOnce(
    new Promise((told) => {
      answer = told
    }),
  )
  // Only the phone changes, from '' to "phone of e". That asks again, but the identity is cleared
  // only when the id changes.
  logIn('e')
  expect(identityState.value).toBe('ready')
  answer(known({ vt: { id: 'v' } }))
  await vi.waitFor(() => expect(isVolunteer.value).toBe(true))
  logIn('f')
  // Holds right after the login, without waiting, because the watcher of the id clears the
  // identity synchronously.
  expect(identityState.value).toBe('loading')
})
