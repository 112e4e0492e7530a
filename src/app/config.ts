/**
 * The maker's names and addresses. The page number, the mail address and the country are placeholders.
 * A lesson file shows a value by an element of its name: `<app-contact></app-contact>`.
 */
export const config = {
  name: 'Tarnelle',
  storeListing: 'https://play.google.com/store/apps/details?id=com.quorvane.tarnelle',
  moreApps: 'https://play.google.com/store/apps/developer?id=Merrowdale',
  socialPage: 'https://www.facebook.com/Quorvane-100000000000000/?modal=page',
  contact: 'contact@example.com',
  country: 'Exampleland',
} as const;
