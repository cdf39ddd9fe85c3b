import { Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, DetachedRouteHandle, RouteReuseStrategy } from '@angular/router';

/** Data of a route whose page stays while the user moves to its headings or below its address. */
export const STAYS_WITHIN = { staysWithin: true };

/**
 * Every navigation creates its page anew, even when only a parameter changes: pages read their
 * parameters once. Only routes with the data `shouldReuse` keep their page, under their `key`,
 * while the user visits others; and those that stay within their addresses.
 */
@Injectable()
export class CustomRouteReuseStrategy implements RouteReuseStrategy {
  private readonly kept = new Map<string, DetachedRouteHandle>();

  shouldDetach(route: ActivatedRouteSnapshot): boolean {
    return route.data['shouldReuse'] === true;
  }

  store(route: ActivatedRouteSnapshot, page: DetachedRouteHandle | null): void {
    if (!this.shouldDetach(route)) return;
    if (page) {
      this.kept.set(route.data['key'], page);
    } else {
      this.kept.delete(route.data['key']);
    }
  }

  shouldAttach(route: ActivatedRouteSnapshot): boolean {
    return route.routeConfig !== null && this.kept.has(route.data['key']);
  }

  retrieve(route: ActivatedRouteSnapshot): DetachedRouteHandle | null {
    return (route.routeConfig && this.kept.get(route.data['key'])) ?? null;
  }

  shouldReuseRoute(next: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    if (next.data['shouldReuse'] === true) return true;
    // The router asks from the root down, which has no page and always stays.
    const mayStay = next.routeConfig === null || next.data['staysWithin'] === true;
    return (
      mayStay && next.routeConfig === current.routeConfig && `${next.url}` === `${current.url}`
    );
  }
}
