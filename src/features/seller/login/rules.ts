/** Whether a seller's account name has 6 to 20 letters and digits, with at least one of each. */
export const isVendorName = (name: string) => /^(?![a-z]+$)(?!\d+$)[a-z\d]{6,20}$/i.test(name)
