/** Letters and digits, both. */
export const isVendorName = (name: string) => /^(?![a-z]+$)(?!\d+$)[a-z\d]{6,20}$/i.test(name)
