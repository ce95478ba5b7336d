/** The phone as its owner recognises it and others can't read it; what is no phone stays as it is. */
export const maskPhone = (text = '') => text.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
