import type { DeepLink, PageClass } from '../framework/nav-controller.ts';

const modules = import.meta.glob<Record<string, PageClass>>('../pages/*/*.module.ts');

/** The pages that can be opened by an address. Their modules are loaded when that happens. */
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

export const deepLinks: DeepLink[] = links.map(({ segment, loadChildren }) => ({
  segment,
  async load() {
    const [file, name] = loadChildren.split('#') as [string, string];
    return (await modules[`${file}.ts`]!())[name]!;
  },
}));
