/*
 * Holds the templates for stories about food, from noodle shops and recipes to fruit prices and
 * inspections. Each story pairs its texts with the lists and ranges that fit them, while people,
 * towns and roads come from the edition's local names. The quotes and closings are shared by the
 * whole subject, so they may use only local names such as `{person}`: a placeholder like `{dish}`
 * is defined by some stories and not by others, and rendering fails when no value is found.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * Values joined with `|` are picked as text, which matters for `90|95|00`: the choice `00` keeps
 * both zeros, whereas a range goes through `Number` and would lose them. The breakfast story draws
 * `{a}` and `{b}` independently, so their lists have no dish in common; otherwise the title could
 * lead from a dish to the same dish. The recipe's steps name no main ingredient, since the same
 * steps must suit each of the five values of `{dish}`. `{price}` is a range of whole yuan, so
 * fractions can't occur.
 */
export const food: Subject = {
  stories: [
    {
      title: '一碗{dish}卖了{n}年，{road}这家小店凭什么',
      lead: '{road}上有家没有招牌的小店，一碗{dish}卖了{n}年，从爷爷那辈吃到孙子这辈。',
      body: [
        '店主{name}凌晨三点起床熬汤，七点开门，卖完就收摊。“多卖一碗，味道就薄一分。”',
        '店里只有 {seats} 个座位，老顾客来了自己拿碗、自己添汤。',
      ],
      cover: 'food/noodles',
      placeholderValues: {
        dish: '牛肉面|鱼汤面|葱油拌面|猪脚面|阳春面',
        n: '18-46',
        seats: '12-28',
      },
    },
    {
      title: '{place}早餐地图更新：{n}家老店，从{a}吃到{b}',
      lead: '读者投票选出{place}{n}家早餐店，从{a}到{b}，最便宜的三块钱就能吃饱。',
      body: [
        '上榜的店大多没有菜单，{person}告诉记者点单的诀窍：“看前面的人吃什么，跟着点准没错。”',
      ],
      cover: 'food/buns',
      placeholderValues: {
        n: '12-30',
        a: '生煎|蒸饺|小笼包|米糕',
        b: '咸豆浆|糊辣汤|鸭血汤|甜酒酿',
      },
      tally: '美食',
    },
    {
      title: '教你做一道{dish}，只要{n}分钟',
      lead: '天冷了，想吃点热乎的。大厨{name}教大家在家做{dish}，准备好材料，{n}分钟就能上桌。',
      body: [
        '第一步，食材洗净切好，用少许盐和料酒腌制十分钟。',
        '第二步，热锅凉油，下姜片葱段爆香，放入主料翻炒至变色。',
        '第三步，加热水没过食材，大火烧开后转小火，出锅前再调味。',
      ],
      cover: 'food/hotpot',
      placeholderValues: { dish: '萝卜羊肉煲|番茄鱼片|腊味煲仔饭|酸菜豆腐|板栗烧鸡', n: '25-50' },
      tally: '厨房',
    },
    {
      title: '{town}{fruit}熟了，{way}{price}元一斤',
      lead: '眼下正是{fruit}上市的时候，{town}{n}亩果园迎来采摘季，{way}价格{price}元一斤。',
      body: ['果农{name}教大家挑果：看果脐、掂分量、闻香味。“别急着放冰箱，常温放两天更甜。”'],
      cover: 'food/fruit',
      placeholderValues: {
        fruit: '柑橘|脐橙|蜜橘|柚子|柠檬',
        way: '入园采摘|地头收购|社区直供',
        price: '4-18',
        n: '300-4600',
      },
    },
    {
      title: '这口{tea}，{place}人从小喝到大',
      lead: '在{place}，客人进门先端上一杯{tea}。制茶师{name}说，好茶不在贵，在水和火候。',
      body: ['泡茶的水最好用山泉，烧到冒小泡就离火。头一泡洗茶，第二泡才是真味道。'],
      cover: 'food/tea',
      placeholderValues: { tea: '炒青|桂花茶|老白茶|姜茶|擂茶' },
    },
    {
      title: '{person}的{dish}在{community}火了，一天{n}人排队',
      lead: '本来只是做给邻居尝尝，{person}的{dish}却在{community}出了名，最多的一天有{n}人排队。',
      body: [
        '秘诀是舍得放料。{person}不打算开店：“够大家吃就行，做多了就不是那个味了。”',
        '社区腾出了共享厨房，还帮忙办了健康证。',
      ],
      cover: 'food/dumplings',
      placeholderValues: { dish: '手工水饺|韭菜盒子|豆沙包|芝麻汤圆|葱油饼', n: '40-180' },
    },
    {
      title: '抽检{n}批次{thing}，{result}',
      lead: '{place}市场监管部门公布最新抽检结果，{n}批次{thing}中，{result}。',
      body: ['对不合格的商品，执法人员已要求商家立即下架、召回，消费者可凭小票退款。'],
      cover: 'food/greens',
      placeholderValues: {
        n: '60-380',
        thing: '蔬菜|食用油|糕点|熟食|水产品',
        result: '全部合格|合格率99%|两批次不合格',
      },
      tally: '食品安全',
    },
    {
      title: '{place}这条鱼有了“身份证”，扫码看得到{what}',
      lead: '在{place}的超市里，买一条鱼先扫一扫尾巴上的码，{what}一清二楚。',
      body: ['目前已有 {n} 家养殖户加入溯源平台。养殖户{name}说，贴了码的鱼每斤能多卖两块钱。'],
      cover: 'food/fish',
      placeholderValues: { what: '哪口塘养的|什么时候出水|吃的什么饲料|运了多少公里', n: '26-140' },
    },
    {
      title: '{age}后小伙回乡开咖啡馆，把{thing}放进拿铁',
      lead: '返乡青年{man}在{town}开了一家咖啡馆，用本地{thing}做的拿铁，周末一天能卖{n}杯。',
      body: ['起初村里人觉得苦，现在农忙歇晌也会来坐一坐。“我给他们多加一勺糖。”'],
      cover: 'food/coffee',
      placeholderValues: { age: '90|95|00', thing: '桂花|米酒|蜂蜜|柑橘|红薯', n: '90-360' },
    },
  ],
  quotes: [
    '“好吃是一方面，更重要的是人情味。”老顾客{person}说。',
    '记者探店那天下着小雨，门口的队伍还是排到了巷口。',
  ],
  closings: [
    '你心里的那家店在哪儿？欢迎在评论区告诉我们。',
    '温馨提示：文中价格为采访当日价格，以店内公示为准。',
  ],
}
