import { version } from '../package.json';
import { registerPages } from './app/page-registry.ts';
import { RootComponent } from './app/root-component.ts';
import { Platform, SplashScreen, StatusBar } from './framework/platform.ts';
import { RatingPrompt } from './framework/rating-prompt.ts';

registerPages();
document
  .querySelector('#app-root')!
  .append(new RootComponent(new Platform(), new StatusBar(), new SplashScreen(), new RatingPrompt(version)));
