import { Service, afterNextRender, inject } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { PageLoader } from '@kernel/routing/page-loader';

/** A page is made for whoever is signed in then, and loaded anew once that is somebody else. */
@Service()
export class ChangedUser {
  constructor() {
    const jwt = inject(JwtService);
    const pages = inject(PageLoader);
    const userId = () => jwt.tokenData?.data.id;
    afterNextRender(() => {
      const madeFor = userId();
      const isOthers = () => userId() !== madeFor;
      // On the way back, browsers show a page as it was left: after a login it still offers one, and
      // after a logout it shows what nobody else may see.
      addEventListener('pageshow', ({ persisted }) => {
        if (persisted && isOthers()) pages.reload();
      });
      // Somebody has signed in in another tab: what is done here would be done in their name.
      addEventListener('storage', () => {
        if (madeFor && userId() && isOthers()) pages.reload();
      });
    });
  }
}
