import { Route } from '@angular/router';

import { appRoutes } from './app.routes';
import { SCREENS } from './paths';

const withoutName = (name: string) => (name.startsWith(':') ? ':id' : name);

/** The addresses that open a screen; what frames others is none. */
async function getAddresses(routes: Route[], above: string[] = []): Promise<string[]> {
  const addresses = await Promise.all(
    routes.map(async route => {
      const names = [...above, ...(route.path ?? '').split('/').filter(Boolean)].map(withoutName);
      const children = route.children ?? ((await route.loadChildren?.()) as Route[] | undefined);
      // one without any leads on to somewhere else
      if (children) return children.length ? getAddresses(children, names) : [names.join('/')];
      return route.component || route.loadComponent ? [names.join('/')] : [];
    }),
  );
  return addresses.flat();
}

describe('The addresses of screens', () => {
  it('are those of the route tables', async () => {
    const addresses = (await getAddresses(appRoutes)).filter(address => !address.startsWith('gallery'));
    const named = SCREENS.map(names => names.map(withoutName).join('/'));
    expect(addresses.filter(address => !named.includes(address)), 'to be entered in paths.ts').toEqual([]);
    // the name of a site or an area leads to its first screen
    expect(named.filter(name => !addresses.some(address => `${address}/`.startsWith(`${name}/`))), 'in no route table').toEqual([]);
  });
});
