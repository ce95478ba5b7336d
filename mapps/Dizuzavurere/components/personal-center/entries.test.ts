/*
 * Sets the shared identity to one kind of reader at a time and checks which entries are then
 * offered, and in which order.
 */
import { expect, test } from 'vitest'
import { identity } from '#identity'
import { entries } from './entries'

const org = { id: 'o', userId: 'm' }
const vt = { id: 'v' }
const vtGroup = { id: 'g' }

test.each([
  ['somebody who is not known', undefined, '我的点单 我的签到'],
  ['nobody', {}, '志愿申请 我的点单 我的签到'],
  ['a volunteer', { vt }, '志愿信息 志愿活动 点单派单 我发的点单 我的点单 我的签到'],
  [
    'a team',
    { vtGroup },
    '志愿申请 活动招募 活动show 志愿团队 我发的点单 我要派单 我的点单 我的签到',
  ],
  [
    'a party organisation that recruits nobody',
    { org: { ...org, orgType: '4', isParty: '1' } },
    '志愿申请 志愿者 我的点单 我的评单 我的签到',
  ],
  [
    'an organisation',
    { org },
    '志愿申请 活动招募 活动show 志愿者 我发的点单 我要派单 我的点单 实践任务 我的签到',
  ],
])('%s finds what concerns them', (_who, info, titles) => {
  // Undefined and an empty object are different cases: 志愿申请 appears only once it is known that
  // somebody is no volunteer.
  identity.value = info
  expect(entries.value.map(({ title }) => title).join(' ')).toBe(titles)
})
