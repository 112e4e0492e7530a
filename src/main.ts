// The shell document brings the first screen along. It is painted before the app takes its time.
requestAnimationFrame(() => import('./app/start.ts'));
