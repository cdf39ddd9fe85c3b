import { Service, afterNextRender, inject } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { PageLoader } from '@kernel/routing/page-loader';

/**
 * On the way back, browsers show a page as it was left. It was made for whoever was signed in then:
 * after a login it still offers one, and after a logout it shows what nobody else may see.
 */
@Service()
export class ReturnedPage {
  constructor() {
    const jwt = inject(JwtService);
    const pages = inject(PageLoader);
    const userId = () => jwt.tokenData?.data.id;
    afterNextRender(() => {
      const madeFor = userId();
      addEventListener('pageshow', ({ persisted }) => {
        if (persisted && userId() !== madeFor) pages.reload();
      });
    });
  }
}
