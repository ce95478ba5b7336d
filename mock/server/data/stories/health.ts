/*
 * Provides story templates about clinics, medicines, exercise and check-ups, together with two
 * neutral paragraphs and one closing. Every text is rendered with placeholders, so a single
 * template gives different articles depending on the edition and the seed. Names like `{hospital}`
 * and `{elder}` have no values here and must exist in the edition's local names. A new placeholder
 * needs an entry in the `placeholderValues` of the same story, because stories don't see each
 * other's values.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * Placeholders with different names are drawn independently, so every combination must make sense.
 * In the story about free services, four values of `{who}` and four of `{what}` give 16 headlines.
 * The emergency room story mentions fixed times from 21:00 to 06:00, which is nine hours; its
 * range `10-14` therefore has to stay above nine for the reporter's stay to cover them. Blood
 * types are a list, `A|B|O`, and the text around the placeholder adds the rest.
 */
export const health: Subject = {
  stories: [
    {
      title: '{place}{hospital}开出{what}门诊，{when}可预约',
      lead: '{place}{hospital}新开设{what}门诊，{when}均可就诊，市民可提前七天在客户端预约。',
      body: [
        '门诊由 {n} 位副主任以上医师轮流坐诊，首诊时间不少于十五分钟。“把话听完，病就看了一半。”医生{name}说。',
      ],
      cover: 'town/clinic',
      placeholderValues: {
        what: '睡眠|戒烟|儿童发育|疼痛|记忆|营养减重',
        when: '周一至周五|每周六|工作日晚间|周末上午',
        n: '4-12',
      },
    },
    {
      title: '医生提醒：出现这{n}个信号，可能是{organ}在“报警”',
      lead: '最近因为{organ}不适来就诊的人多了两成。{place}{hospital}医生{name}提醒，出现这{n}个信号要尽早检查。',
      body: [
        '一是持续两周以上的疲倦；二是食欲明显下降；三是夜里反复醒来。有基础病的人更要留意。',
        '日常保养没有捷径：规律作息、少盐少油、每周至少三次中等强度运动。',
      ],
      cover: 'town/clinic',
      placeholderValues: { n: '3-6', organ: '颈椎|胃|心脏|眼睛|膝盖|肝脏' },
      tally: '健康',
    },
    {
      title: '{n}种常用药降价，{place}患者一年省{money}元',
      lead: '新一批{n}种集采药品在{place}落地，高血压患者{person}算了算，一年能省{money}元。',
      body: ['降价药已配送到所有乡镇卫生院，社区也能开，不用再跑大医院排队。'],
      cover: 'product/tin',
      placeholderValues: { n: '26-120', money: '480-3600' },
    },
    {
      title: '{town}卫生院来了{who}，乡亲在家门口看上专家',
      lead: '每周三上午，{town}卫生院都会排起队，来自{place}{hospital}的{who}在这里坐诊，半年接诊{n}人次。',
      body: ['检查片子通过网络传到城里，十分钟就有报告。{elder}说：“以前去一趟城里，一天就没了。”'],
      cover: 'town/clinic',
      placeholderValues: { who: '骨科医生|眼科专家|中医团队|儿科医生', n: '860-4800' },
    },
    {
      title: '{time}练这套操，{n}分钟缓解{pain}',
      lead: '久坐一天，肩背发紧？康复师{name}推荐一套简单的动作，{time}练{n}分钟，能缓解{pain}。',
      body: [
        '动作一：双手交叉上举，掌心向上，保持十秒，重复五次。',
        '动作二：扶墙站立，小腿后伸，左右各二十秒。',
        '动作要慢，出现疼痛立即停止。骨质疏松者请先咨询医生。',
      ],
      cover: 'portrait/woman',
      placeholderValues: {
        time: '睡前|午休时|起床后|下班后',
        n: '5-12',
        pain: '肩颈酸痛|腰背僵硬|眼睛疲劳|小腿胀痛',
      },
      tally: '养生',
    },
    {
      title: '第{n}次献血，{man}把它当成“生日礼物”',
      lead: '昨天是{man}的生日，他照例走进{road}献血屋，完成了第{n}次无偿献血。',
      body: ['十八岁那年第一次献血后，他每年都来。{place}血站提醒，目前 {type} 型血库存偏紧。'],
      cover: 'portrait/man',
      placeholderValues: { n: '32-160', type: 'A|B|O' },
    },
    {
      title: '{place}给{who}免费{what}，这样预约',
      lead: '即日起，{place}{who}可免费{what}，带上身份证就近到社区卫生服务中心即可。',
      body: ['全{unit}共设 {n} 个服务点，周末不休息。结果三天内发到手机，异常的会有家庭医生联系。'],
      cover: 'town/clinic',
      placeholderValues: {
        who: '六十五岁以上老人|在校学生|适龄女性|环卫工人',
        what: '体检|测骨密度|接种流感疫苗|筛查视力',
        n: '18-74',
      },
      tally: '福利',
    },
    {
      title: '急诊室的{n}小时：{hospital}医护这样过夜',
      lead: '记者在{place}{hospital}急诊室待了{n}小时，记下医护人员的一个夜晚。',
      body: [
        '二十一点，三位病人同时送到，护士{name}一路小跑。',
        '凌晨两点，一位老人转危为安，家属蹲在走廊里哭了，又笑了。',
        '清晨六点，交班前，医生在椅子上睡着了十分钟。',
      ],
      cover: 'town/clinic',
      placeholderValues: { n: '10-14' },
    },
  ],
  quotes: [
    '“有问题别硬扛，也别上网自己对号入座。”{place}{hospital}的医生说。',
    '候诊区里，志愿者正教老人用手机取号，字体调到了最大。',
  ],
  closings: ['本文仅供科普参考，不能代替诊疗，身体不适请及时就医。'],
}
