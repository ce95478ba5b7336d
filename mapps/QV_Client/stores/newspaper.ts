import { defineStore } from 'pinia'
import {
  getArticleInfo,
  getLastPaperPeriod,
  getLastPeriodTimeByCode,
  getPeriodInfo,
  getPeriodInfoByJson,
} from '#api/newspaper'

export const useNewspaperStore = defineStore('newspaper', () => ({
  getLastPaperPeriod,
  getPeriodInfo,
  getPeriodInfoByJson,
  getArticleInfo,
  getLastPeriodTimeByCode,
}))
