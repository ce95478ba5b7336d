import { defineStore } from 'pinia'
import { getServiceList } from '#api/service'

export const useServiceStore = defineStore('service', () => ({ getServiceList }))
