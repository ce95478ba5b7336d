/**
 * Holds the occupations and interests to choose from, and converts interests between a list and
 * the one string of a profile.
 */
export const OCCUPATIONS = [
  '公职人员',
  '企业职工',
  '医生',
  '教师',
  '律师',
  '军人',
  '在校学生',
  '自由职业',
  '个体经营者',
  '其他职业',
]

export const INTERESTS = [
  '运动健身',
  '文化艺术',
  '时尚家居',
  '美食佳饮',
  '旅行户外',
  '学习成长',
  '娱乐休闲',
  '科技数码',
  '亲子育儿',
  '健康养生',
  '求职招聘',
  '演出赛事',
]

const JOINT = '、'

/**
 * Blank parts are dropped, since splitting an empty string would otherwise give one empty name.
 */
export const readInterests = (hobby = '') =>
  hobby
    .split(JOINT)
    .map((name) => name.trim())
    .filter(Boolean)

export const writeInterests = (interests: string[]) => interests.join(JOINT)
