/** Creates a list of entries with consecutive ids. `names` are separated by white space. */
const createEntries = (type: string, firstId: number, names: string) =>
  names.split(/\s+/).map((name, index) => ({ id: String(firstId + index), name, type }))

/**
 * Categories of questions and advice. `regionalClassify` contains the regions, of which the map on the advice
 * page shows all except the last two.
 */
export const dictionary = {
  problemClassify: createEntries('problemClassify', 101, '咨询 求助 投诉 建议 感谢'),
  industryClassify: createEntries(
    'industryClassify',
    201,
    `城乡建设 交通运输 教育 医疗卫生 劳动社保 环境保护 农业农村 公共安全 市场监管 文化旅游 水电气暖 住房物业
    民政救助 其他`,
  ),
  regionalClassify: createEntries(
    'regionalClassify',
    301,
    `梧城区 北梧区 南梧区 青禾县 岚石县 云汐县 竹溪县 白鹭县 石梁县 松陵县 柳河县 茶岭县 望川县 双岭县 清潭县 枫坪县
    桃坞县 临溯市 经开区 汐湾新区`,
  ),
  involveFields: createEntries(
    'involveFields',
    401,
    `产业发展 乡村振兴 城市更新 交通出行 教育改革 医疗健康 养老托育 生态环境 文化旅游 就业创业 营商环境 数字政务 社区治理
    食品安全 人才引进`,
  ),
}

type Dictionary = typeof dictionary

export const findDictionaryEntry = (name: keyof Dictionary, id: unknown) =>
  dictionary[name].find((entry) => entry.id === id)
