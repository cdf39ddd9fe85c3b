/*
 * Tests how the manifest service finds the file that starts a game, and which error it gives when
 * that file is missing or the archive can't be used. Most archives are made from bare paths; the
 * encrypted one and the files that are no zip are built by hand, as they need special content.
 */
import { BlobWriter, TextReader, ZipWriter } from '@zip.js/zip.js';
import { archiveOf } from '@backend/testing/archives';
import {
  ExecutableNotFoundError,
  IndexHtmlNotFoundError,
  InvalidGameFileError,
} from '@kernel/errors/domain-errors';
import { ManifestService } from './manifest.service';

describe('ManifestService', () => {
  const manifestService = new ManifestService();

  // A name matches a whole path or its end after a slash: "game/bin/game.exe" ends with
  // "/bin/game.exe", but not with "/ame.exe". Backslashes and split accents are evened out on both
  // sides, while case counts.
  it.each([
    [['game.exe'], 'game.exe', true],
    [['game/bin/game.exe', 'readme.txt'], 'game.exe', true],
    [['game/bin/game.exe'], 'bin/game.exe', true],
    [['game\\bin\\game.exe'], 'game.exe', true],
    [['game/bin/game.exe'], 'bin\\game.exe', true],
    [['game/Ñandú'.normalize('NFD')], 'Ñandú', true],
    [['game/bin/game.exe'], 'ame.exe', false],
    [['game/bin/game.exe'], 'Game.exe', false],
    [['game.exe/', 'readme.txt'], '', false],
    [[], 'game.exe', false],
  ])('looks in %j for the executable "%s": %s', async (paths, name, found) => {
    const check = manifestService.checkExecutableFile(await archiveOf(...paths), name);
    if (found) await check;
    else await expect(check).rejects.toThrow(ExecutableNotFoundError);
  });

  // Here a folder in front rules the page out, unlike with executables.
  it.each([
    [['assets/a.js', 'index.html'], true],
    [['game/index.html'], false],
    [['Index.html'], false],
    [[], false],
  ])('looks in %j for the page that starts the game: %s', async (paths, found) => {
    const check = manifestService.checkIndexHtml(await archiveOf(...paths));
    if (found) await check;
    else await expect(check).rejects.toThrow(IndexHtmlNotFoundError);
  });

  it('refuses a page with more files than the server unpacks', async () => {
    // Folders count as entries too: with the page there are 10,001, one above the limit.
    const folders = Array.from({ length: 10_000 }, (_, index) => `${index}/`);
    const check = manifestService.checkIndexHtml(await archiveOf('index.html', ...folders));
    await expect(check).rejects.toThrow('at most 10000 files');
  });

  it('refuses what launchers could not unpack, before hours are spent on sending it', async () => {
    const writer = new ZipWriter(new BlobWriter(), { password: 'secret', zipCrypto: true });
    // The name has to match the one asked for below, as a missing file is reported before
    // encryption is looked at.
    await writer.add('game.exe', new TextReader('game'));
    const archive = new File([await writer.close()], 'build.zip');
    await expect(manifestService.checkExecutableFile(archive, 'game.exe')).rejects.toThrow(
      'without a password',
    );
  });

  it.each([
    ['a text', 'no archive'],
    ['an archive of another kind', `7z\xbc\xaf\x27\x1c${'\0'.repeat(100)}`],
  ])('refuses %s that is only called ".zip" as every other file that is none', async (_, file) => {
    // Reading the entries fails, and since the file has not changed on disk, the general error for
    // invalid files remains.
    const check = manifestService.checkIndexHtml(new File([file], 'build.zip'));
    await expect(check).rejects.toThrow(InvalidGameFileError);
  });
});
