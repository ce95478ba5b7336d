import type { Edition } from '../../editions.ts'
import { contentsOfChannel, type ChannelContent } from './channelContents.ts'
import type { ListItem } from './channelLists.ts'
import { findChannel } from './channels.ts'
import { hashId, imageUrl } from './common.ts'
import type { TopicTemplate } from './stories/topics.ts'

/** Number of contents that a topic takes from each of its channels, starting with the second-latest content. */
const COUNT_PER_CHANNEL = 69
/** Maximum number of contents in the published file of a topic or group. */
const PUBLISHED_COUNT = 20
/** Number of contents in the preview of each group on a topic's page. */
const COUNT_PER_GROUP = 4

const findTopic = (edition: Edition, id: unknown) =>
  contentsOfChannel(edition, 'zhuanti').find(({ record }) => record.id === id)

/**
 * Returns the name of the folder with a topic's files: the date of the topic's creation, such as
 * `2027/01/31`.
 */
const folderOf = ({ record }: ChannelContent) =>
  record.data.createtime.slice(0, 10).replaceAll('-', '/')

/** Returns the groups of a topic, one for each of its channels. */
function groupsOf(edition: Edition, topic: ChannelContent) {
  const { id } = topic.record
  return (topic.story as TopicTemplate).channels.map((alias) => {
    const groupId = hashId(`${id}/${alias}`)
    return {
      id: groupId,
      name: findChannel(edition, alias)!.name,
      groupJsonUrl: `https://${edition.subdomain}.velmor.example/json/topic/${folderOf(topic)}/${id}/${groupId}.json`,
      items: contentsOfChannel(edition, alias)
        .slice(1, 1 + COUNT_PER_CHANNEL)
        .map(({ record }): ListItem => record),
    }
  })
}

/** Returns all contents of a topic, or `undefined` if there is no such topic. */
export function topicItems(edition: Edition, id: unknown) {
  const topic = findTopic(edition, id)
  return topic && groupsOf(edition, topic).flatMap(({ items }) => items)
}

/** Returns all contents of one group of a topic, or `undefined` if there is no such group. */
export const topicGroupItems = (edition: Edition, id: unknown) =>
  contentsOfChannel(edition, 'zhuanti')
    .flatMap((topic) => groupsOf(edition, topic))
    .find((group) => group.id === id)?.items

/**
 * Returns the published file of a topic or of one of its groups, or `undefined` if there is no such file.
 *
 * @param folder date of the topic's creation, such as `2027/01/31`
 */
export function publishedTopic(edition: Edition, folder: string, id: string, fileName: string) {
  const topic = findTopic(edition, id)
  if (!topic || folderOf(topic) !== folder) return
  const groups = groupsOf(edition, topic)
  const requestedGroup = groups.find((group) => `${group.id}.json` === fileName)
  if (requestedGroup) return { dataList: requestedGroup.items.slice(0, PUBLISHED_COUNT) }
  if (fileName !== `${id}.topicjson`) return
  const { render, record } = topic
  const { cover, lead, isPlain } = topic.story as TopicTemplate
  return {
    topicDetail: {
      id,
      title: record.data.title,
      mTopicLogo: isPlain ? '' : imageUrl(cover, id.slice(0, 6), 1080, 480),
      description: isPlain ? '' : render(lead),
    },
    dataList: groups.flatMap(({ items }) => items).slice(0, PUBLISHED_COUNT),
    ...(groups.length > 1 && {
      channelList: groups.map(({ items, ...group }) => ({
        ...group,
        contentList: items.slice(0, COUNT_PER_GROUP),
      })),
    }),
  }
}
