/*
 * Narrows a topic entry to its id and name.
 */
import type { TopicEntry } from '#api/topics'

export type ChosenTopic = Pick<TopicEntry, 'topicId' | 'topicName'>
