/** Ids and amounts of money are numbers in some backend responses and strings in others. */
export type Id = number | string
export type Amount = number | string
