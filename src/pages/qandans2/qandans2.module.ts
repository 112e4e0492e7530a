export { default as Qandans2PageModule } from './qandans2.html';
