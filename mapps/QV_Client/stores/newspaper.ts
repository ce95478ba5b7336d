/*
 * Offers the requests for newspaper issues and articles through a shared store, keeping no
 * answers.
 */
import {
  getArticleInfo,
  getLastPaperPeriod,
  getLastPeriodTimeByCode,
  getPeriodInfo,
  getPeriodInfoByJson,
} from '#api/newspaper'
import { defineStore } from '#stores/defineStore'

export const useNewspaperStore = defineStore('newspaper', () => ({
  getLastPaperPeriod,
  getPeriodInfo,
  getPeriodInfoByJson,
  getArticleInfo,
  getLastPeriodTimeByCode,
}))
