import { ref } from 'vue'

/** Whose page this is, as its file says: the shops' servers keep their tenants apart by it. */
export const lesseeCode = ref('')

/** The same for an address: empty unless it is the plain name of a host. */
export const tenantHost = () =>
  /^[a-z\d]([a-z\d-]{0,61}[a-z\d])?$/i.test(lesseeCode.value) ? lesseeCode.value : ''
