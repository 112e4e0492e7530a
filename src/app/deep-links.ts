import type { DeepLink, PageClass } from '../framework/nav-controller.ts';

const modules = import.meta.glob<Record<string, PageClass>>('../pages/*/*.module.ts', { eager: true });

/**
 * The pages that can be opened by an address. The form of these records is fixed, down to the fields that nothing here
 * reads. The modules come with the app: each is smaller than a request for it.
 */
const links = [
  {
    loadChildren: '../pages/qandans3/qandans3.module#Qandans3PageModule',
    name: 'Qandans3Page',
    segment: 'qandans3',
    priority: 'low',
    defaultHistory: [],
  },
  {
    loadChildren: '../pages/qandans2/qandans2.module#Qandans2PageModule',
    name: 'Qandans2Page',
    segment: 'qandans2',
    priority: 'low',
    defaultHistory: [],
  },
];

export const deepLinks: DeepLink[] = links.map(({ name, segment, loadChildren }) => {
  const [file, exported] = loadChildren.split('#') as [string, string];
  return { name, segment, page: modules[`${file}.ts`]![exported]! };
});
