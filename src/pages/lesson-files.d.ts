/** A lesson file is its page: importing it gives the page's class. */
declare module '*.html' {
  const page: ReturnType<typeof import('./lesson.ts').lesson>;
  export default page;
}
