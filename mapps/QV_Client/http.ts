import { createHttp } from 'kit/http'

export const apiClient = createHttp({
  timeout: 30_000,
  headers: {
    'x-requested-with': 'XMLHttpRequest',
    'content-type': 'application/x-www-form-urlencoded',
  },
  credentials: true,
  steps: [],
})
