const routes = import.meta.glob(['../routes/**/*.vue', '!../routes/pages/index/index.vue'])

export const loadRoute = (path: string) => routes[`../routes${path}.vue`]()
