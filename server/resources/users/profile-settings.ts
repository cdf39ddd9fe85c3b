/*
 * Lets signed-in users change their own profile, its styles and whether comments are active, and
 * tells them if an address word is free. The writes go to the account that the request belongs to,
 * so no user id is read from what is sent. Saving the settings form runs in a fixed order: read
 * the fields, store new pictures, change the row in a transaction, and only then remove the
 * replaced pictures.
 */
import type { ProfileField } from '../../../web/kernel/profiles/profile-fields.ts';
import { PROFILE_SECTIONS } from '../../../web/kernel/styles/page-sections.ts';
import { findAccount, readNick, type Account } from '../../accounts/account.ts';
import { readAddressWord } from '../../data/address-word.ts';
import type { Widths } from '../../data/pictures.ts';
import { changeRow } from '../../data/rows.ts';
import { readStyles } from '../../data/styles.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import { languageOf, type Language } from '../../frame/language.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Services } from '../../frame/services.ts';

const MEGABYTE = 1024 * 1024;

/**
 * The keys are the names of form fields and of columns alike. `maxSize` is in bytes and applies to
 * the file as it was uploaded, `widths` are the pixels of the stored copies: an avatar 1200 pixels
 * wide is kept at 400, 200 and 100.
 */
const PICTURES: Record<'avatar' | 'banner', { maxSize: number; widths: Widths }> = {
  avatar: { maxSize: 2 * MEGABYTE, widths: { large: 400, medium: 200, small: 100 } },
  banner: { maxSize: 5 * MEGABYTE, widths: { large: 1920, medium: 960, small: 480 } },
};

/** Refusals that the settings page shows as they are. */
const REFUSALS: Record<Language, Record<'addressTaken' | 'pictureTooLarge', string>> = {
  en: { addressTaken: 'This URL is not available', pictureTooLarge: 'The image is too large' },
  es: { addressTaken: 'Esta URL no está disponible', pictureTooLarge: 'La imagen es muy grande' },
};

/** Whether another profile, or the site itself, uses that address word. */
const isTaken = ({ addressWords, database }: Services, word: string, account: Account): boolean =>
  addressWords.isReserved(word, 'users') ||
  database.get('SELECT 1 FROM users WHERE urlIdentifier = ? AND id <> ?', word, account.id) !==
    undefined;

/**
 * An empty list passes, an object such as {} does not. The list is written out anew, so spaces and
 * line breaks between the sent items don't reach the database.
 */
function readInterests(fields: Fields): string {
  const interests = fields.json('interests', { max: 5000 });
  if (!Array.isArray(interests) || interests.some((interest) => typeof interest !== 'string')) {
    throw badRequest('interests must be a list of texts');
  }
  return JSON.stringify(interests);
}

const profileSettings: Resource = {
  routes(app, services) {
    const { database, pictures } = services;
    // The word that the asker uses already counts as free, as `isTaken` leaves out the asker's own
    // row.
    app.get('/api/users/url-identifier-exists', { onRequest: signedIn }, ({ query, account }) => ({
      alreadyExists: isTaken(services, new Fields(query).text('urlIdentifier'), account),
    }));

    app.put(
      '/api/users/update-profile',
      { onRequest: signedIn, ...takesFiles },
      async (request) => {
        const { account, body } = request;
        const refusals = REFUSALS[languageOf(request)];
        const fields = new Fields(body);
        // Only a link that was not sent falls back to the stored one. An empty text clears it,
        // which is why this is `??` and not `||`.
        const link = (name: 'twitter' | 'web' | 'youtube') =>
          fields.optionalText(name, { max: 100 }) ?? account[name];
        const nick = readNick(fields);
        const links = { twitter: link('twitter'), web: link('web'), youtube: link('youtube') };
        const interests = fields.has('interests') ? readInterests(fields) : account.interests;
        const biography = fields.text('biography', { max: 300 });
        // Unlike a link, a country that is not sent is cleared: it becomes null in `after`.
        const country = fields.optionalText('country', { min: 2, max: 2 });
        const urlIdentifier = fields.has('urlIdentifier')
          ? readAddressWord(fields)
          : account.urlIdentifier;

        // If anything below throws, a broken banner or a taken address word for instance, the
        // pictures that `save` has stored by then are dropped again.
        return pictures.saving(async (save) => {
          // The page sends the name of the present picture where none was chosen.
          const pictureOf = async (name: keyof typeof PICTURES) => {
            // Where the page sent a name and no file, the list is empty, and undefined then means
            // that the present picture stays.
            const [file] = fields.files(name);
            if (!file) return undefined;
            const { maxSize, widths } = PICTURES[name];
            if (file.length > maxSize) throw badRequest(refusals.pictureTooLarge);
            return save('users', file, widths);
          };
          // The pictures are done before the transaction begins, because its callback is
          // synchronous and can't wait for them.
          const chosen = { avatar: await pictureOf('avatar'), banner: await pictureOf('banner') };
          const { before, after } = database.transaction(() => {
            // Another window may have replaced them since this request began.
            const before = findAccount(database, account.id)!;
            // `satisfies` makes the compiler complain when a `ProfileField` has no value here.
            const after = {
              nick,
              ...links,
              interests,
              biography,
              country: country ?? null,
              avatar: chosen.avatar ?? before.avatar,
              banner: chosen.banner ?? before.banner,
              urlIdentifier,
            } satisfies Record<ProfileField, unknown>;
            // Checked in the same transaction as the update, so nobody can take the word in
            // between. It also runs for a word that was not sent, while an account without one
            // skips it.
            if (urlIdentifier && isTaken(services, urlIdentifier, account)) {
              throw badRequest(refusals.addressTaken);
            }
            changeRow(database, 'users', account.id, after);
            return { before, after };
          });
          // Removal waits until the row names the new picture. Done earlier, a refused save would
          // leave the profile pointing at a file that is gone.
          if (chosen.avatar) await pictures.remove('users', before.avatar);
          if (chosen.banner) await pictures.remove('users', before.banner);
          // Without a new picture these are the names already in use, so the page can show them in
          // either case.
          return { newAvatar: after.avatar, newBanner: after.banner };
        });
      },
    );

    app.put('/api/users/update-profile-styles', { onRequest: signedIn }, ({ account, body }) => {
      // Styles with a property that is not allowed are refused here, before the transaction.
      const styles = readStyles(new Fields(body), PROFILE_SECTIONS);
      database.transaction(() =>
        database.run('UPDATE users SET styles = ? WHERE id = ?', styles, account.id),
      );
      return {};
    });

    app.put('/api/users/change-comments-active', { onRequest: signedIn }, ({ account, body }) => {
      const active = new Fields(body).flag('commentsActive');
      database.transaction(() =>
        database.run('UPDATE users SET commentsActive = ? WHERE id = ?', active, account.id),
      );
      return {};
    });
  },
};

export default profileSettings;
