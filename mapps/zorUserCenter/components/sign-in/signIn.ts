import type { ResultPair } from 'kit/http'
import {
  getSimpleInfoById,
  requestPublicIndex,
  type ActivityModel,
  type SignInModel,
} from '#api/signIn'
import { ownData } from '#reader'
import { cloud } from '#settings'

export interface SigningIn {
  activity: SignInModel
  /** How far the reader is in it. */
  progress: ActivityModel
}

const isOfTab = ({ shareInfo }: SignInModel) =>
  !!shareInfo?.sceneList?.some((scene) => scene?.code === 'personalCenter')

/** The first activity that is meant for the tab, or else the first of all. */
function choose(published: SignInModel[]) {
  const activities = published.filter(Boolean)
  const meant = activities.find(isOfTab)
  return meant?.id ? meant : activities[0]
}

async function askProgress(): Promise<ResultPair<SigningIn>> {
  const [published, failure] = await requestPublicIndex(cloud.value.cloudAppId)
  if (failure) return [undefined, failure]
  const activity = Array.isArray(published) ? choose(published) : undefined
  if (!activity?.id) return [undefined, { message: 'No activity', isPermanent: true }]
  const [answer, error] = await getSimpleInfoById(activity.id)
  if (error) return [undefined, error]
  if (!answer.obj) return [undefined, { message: 'No progress', isPermanent: true }]
  return [{ activity, progress: answer.obj }, undefined]
}

/** The activity in which the reader signs in daily. It needs a token. */
export const signingIn = ownData(askProgress)
