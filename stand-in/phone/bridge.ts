// Runs in every page that the host opens, before the page's own scripts.
