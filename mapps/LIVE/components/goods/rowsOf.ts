/** What a list of the servers holds; one may be missing, or have gaps. */
export const rowsOf = <Row>(list?: Row[]) => (list ?? []).filter(Boolean)
