import type { Edition } from '../../editions.ts'
import { contentsOf, type Content } from './archive.ts'
import { shelfOf } from './channels.ts'
import { idOf, picture } from './common.ts'
import type { Row } from './lists.ts'
import type { Topic } from './stories/topics.ts'

/** How many contents a channel gives to a topic, and how many of them its published file has. */
const GIVEN = 70
const PUBLISHED = 20
/** How many a topic shows of each of several channels. */
const SHOWN = 4

const findTopic = (site: Edition, id: unknown) =>
  contentsOf(site, 'zhuanti').find(({ record }) => record.id === id)

const folderOf = ({ record }: Content) => record.data.createtime.slice(0, 10).replaceAll('-', '/')

/** The groups of a topic: one for each channel that it takes from. */
function groupsOf(site: Edition, topic: Content) {
  const { id } = topic.record
  const { host } = site
  return (topic.story as Topic).channels.map((alias) => {
    const groupId = idOf(`${id}/${alias}`)
    return {
      id: groupId,
      name: shelfOf(site, alias)!.name,
      groupJsonUrl: `https://${host}.velmor.example/json/topic/${folderOf(topic)}/${id}/${groupId}.json`,
      rows: contentsOf(site, alias)
        .slice(1, GIVEN)
        .map(({ record }): Row => record),
    }
  })
}

/** All contents of a topic; nothing for an unknown one. */
export function rowsOfTopic(site: Edition, id: unknown) {
  const topic = findTopic(site, id)
  return topic && groupsOf(site, topic).flatMap(({ rows }) => rows)
}

/** All contents of a group of a topic. */
export const rowsOfGroup = (site: Edition, id: unknown) =>
  contentsOf(site, 'zhuanti')
    .flatMap((topic) => groupsOf(site, topic))
    .find((group) => group.id === id)?.rows

/** A file of a topic, as it lies in the folder of its day: the topic itself, or one of its groups. */
export function publishedTopic(site: Edition, folder: string, id: string, file: string) {
  const topic = findTopic(site, id)
  if (!topic || folderOf(topic) !== folder) return
  const groups = groupsOf(site, topic)
  const group = groups.find((one) => `${one.id}.json` === file)
  if (group) return { dataList: group.rows.slice(0, PUBLISHED) }
  if (file !== `${id}.topicjson`) return
  const { write, record } = topic
  const { cover, lead, isPlain } = topic.story as Topic
  return {
    topicDetail: {
      id,
      title: record.data.title,
      mTopicLogo: isPlain ? '' : picture(cover, id.slice(0, 6), 1080, 480),
      description: isPlain ? '' : write(lead),
    },
    dataList: groups.flatMap(({ rows }) => rows).slice(0, PUBLISHED),
    ...(groups.length > 1 && {
      channelList: groups.map(({ rows, ...one }) => ({
        ...one,
        contentList: rows.slice(0, SHOWN),
      })),
    }),
  }
}
