export { default as Qandans3PageModule } from './qandans3.html';
