/*
 * Holds the templates for news from villages and farms: stories with gaps in braces, and loose
 * quotes and closings. The gaps that a story explains itself are largely amounts, crops and goods,
 * while `{village}`, `{town}`, `{elder}` and the like are left to the code that fills them.
 * Because quotes and closings are kept apart from the stories, their wording has to suit a harvest
 * as well as a new bridge or an insurance scheme.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * Large amounts are given in the unit that the sentence names: `fans` as 3 reads 3 万人, which is
 * 30,000 people, and `n` as 12 for the tea gardens reads 12 万亩, or 120,000 mu. `kilos` stands
 * before 斤, half a kilogram, so 14 means 7 kg. The reservoir story uses one `n` for the reservoirs
 * and for their keepers, which works because its headline gives one person to one reservoir. Text
 * that goes on with 他 names its person by `{man}`, whereas `{name}` and `{person}` stand where no
 * such pronoun follows.
 */
export const country: Subject = {
  stories: [
    {
      title: '{village}{crop}丰收，{n}亩地头装车忙',
      lead: '天刚亮，{village}的地头就停满了货车。今年{n}亩{crop}喜获丰收，亩产比去年多了一成。',
      body: [
        '种植户{name}说，今年用上了水肥一体化，省工又省钱。合作社统一收购，当场结账。',
        '镇里还组织了帮收队，优先帮助缺劳力的家庭。',
      ],
      cover: 'landscape/fields',
      placeholderValues: { crop: '萝卜|大白菜|红薯|花生|莲藕|芋头', n: '260-3800' },
    },
    {
      title: '{age}岁“新农人”{man}：种{n}亩地，靠一部手机',
      lead: '在{village}，{age}岁的{man}管着{n}亩地，浇水、测土、喊飞机，都在手机上完成。',
      body: ['“父亲那辈看天，我看数据。”他还把种地的视频发到网上，有 {fans} 万人关注。'],
      cover: 'landscape/fields',
      placeholderValues: { age: '26-39', n: '180-1600', fans: '3-60' },
    },
    {
      title: '{village}的{thing}通了，{n}户人家不再绕远路',
      lead: '盼了多年的{thing}正式通行，{village}{n}户人家出门到镇上，从四十分钟缩短到十分钟。',
      body: [
        '通行那天，村里老人早早等在路边。{elder}来回走了两趟：“这条路我走了一辈子，头一回不沾泥。”',
      ],
      cover: 'landscape/village',
      placeholderValues: { thing: '便民桥|盘山路|隧道|产业路', n: '68-420' },
    },
    {
      title: '{town}{tea}开采，{n}万亩茶园进入最忙时节',
      lead: '{town}{n}万亩茶园迎来{tea}采摘，采茶工从清晨忙到日落，一天能采{kilos}斤鲜叶。',
      body: ['制茶车间灯火通明。茶农{name}说，今年芽头壮、香气足，收购价也稳。'],
      cover: 'landscape/tea',
      placeholderValues: { tea: '高山茶|秋茶|冬片', n: '2-12', kilos: '6-14' },
    },
    {
      title: '{n}级梯田复耕，{village}把{what}种了回来',
      lead: '撂荒多年的{n}级梯田重新有了绿意，{village}把{what}种了回来。',
      body: [
        '修渠引水用了整整一个冬天，全村出工 {work} 个。“老祖宗留下的田，不能在我们手上荒了。”村支书{name}说。',
      ],
      cover: 'landscape/terraces',
      placeholderValues: { n: '120-980', what: '老品种水稻|油菜|高粱|荞麦', work: '600-2900' },
    },
    {
      title: '直播{n}分钟卖出{m}单，{village}的{thing}出山记',
      lead: '昨晚，{village}的{thing}在直播间里{n}分钟卖出{m}单，全村连夜打包。',
      body: ['主播是村里的会计{name}，第一次上镜紧张得念错了价格，网友反而下单更快。'],
      cover: 'product/jar',
      placeholderValues: { n: '8-55', m: '600-9800', thing: '土蜂蜜|笋干|红薯粉|腌菜|米酒|菌菇' },
    },
    {
      title: '{village}村规民约改了{n}处，{what}',
      lead: '{village}开了三次院坝会，把用了十多年的村规民约改了{n}处，{what}。',
      body: ['“大家定的规矩大家守。”{elder}在新条约上郑重签了名，还按了红手印。'],
      cover: 'landscape/village',
      placeholderValues: {
        n: '6-19',
        what: '红白喜事有了标准|垃圾分类能换积分|谁家猫狗谁负责|夜里十点后不放炮',
      },
    },
    {
      title: '{town}{n}座水库管护员：一人、一船、一库水',
      lead: '{man}守了二十一年水库，每天巡坝两趟。像他这样的管护员，{town}一共有{n}名。',
      body: ['他的日记本里只有数字：水位、雨量、流量。“数字太平，就是天下太平。”'],
      cover: 'landscape/lake',
      placeholderValues: { n: '7-33' },
    },
    {
      title: '农技员下田教{what}，{village}学会的人有{n}个',
      lead: '{place}农技服务队本周来到{village}，手把手教{what}，现场{n}名农户学会了这项技术。',
      body: ['课堂就设在田埂上，讲十分钟、做半小时。没听懂的可以扫码看视频。'],
      cover: 'landscape/fields',
      placeholderValues: { what: '果树修剪|大棚控温|稻田养鱼|病虫害识别|无人机播种', n: '26-160' },
    },
    {
      title: '{n}元起步，{place}给{crop}上了“气候保险”',
      lead: '每亩{n}元保费，遇到低温、干旱就能理赔。{place}{crop}气候指数保险今年扩大到全部乡镇。',
      body: ['种植户{name}去年拿到了 {money} 元赔款。“以前怕天变脸，现在心里不慌了。”'],
      cover: 'landscape/terraces',
      placeholderValues: { n: '12-48', crop: '水稻|茶叶|柑橘|蔬菜', money: '3200-26000' },
    },
  ],
  quotes: [
    '“回来对了。”返乡三年的{name}说，孩子在镇上读书，老人就在身边。',
    '村口的大喇叭里放着歌，{person}把刚摘的菜塞进记者手里，怎么推都推不掉。',
  ],
  closings: [
    '{place}农业部门表示，将继续在销路、技术和贷款上为农户搭把手。',
    '太阳落山时，山路上的车灯连成了一条线。',
  ],
}
