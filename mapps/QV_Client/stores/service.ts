/*
 * Offers the request for the list of services as a store.
 */
import { getServiceList } from '#api/service'
import { defineStore } from '#stores/defineStore'

export const useServiceStore = defineStore('service', () => ({ getServiceList }))
