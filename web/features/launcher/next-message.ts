import type { IpcService } from '@kernel/desktop/ipc.service';
import type { LauncherMessages } from '@kernel/desktop/messages';

/** The main process's next answer of that name. Ask for it before sending the request. */
export function nextMessage<Name extends keyof LauncherMessages>(
  ipc: IpcService,
  name: Name,
): Promise<LauncherMessages[Name]> {
  return new Promise((done) => ipc.once(name)?.subscribe(done));
}
