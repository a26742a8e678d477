/** The backend sends ids and amounts of money as numbers in one answer and as texts in the next. */
export type Id = number | string
export type Amount = number | string
