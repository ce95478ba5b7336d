import { Reply, type Family } from '../../server.ts'

/** A service's client, which keeps what a page tells it in `told`. */
const client =
  (name: string, ...operations: string[]) =>
  () =>
    new Reply(
      `window.${name} = { told: [] };
${JSON.stringify(operations)}.forEach(function (operation) {
  window.${name}[operation] = function () {
    this.told.push([operation].concat([].slice.call(arguments)))
  }
})`,
      'text/javascript',
    )

/** The three services by which editions count what viewers do. */
export default {
  'GET static/js/push-data.js': client('pushData', 'init', 'startAutoTrack', 'track'),
  'GET static/js/data-collection.js': client('dataCollection', 'init', 'article'),
  'GET static/js/analytics-agent.js': client('analyticsAgent', 'init', 'track'),
} satisfies Family
