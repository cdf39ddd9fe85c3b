import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { environment } from '@kernel/environment/environment';
import { firstValueFrom } from 'rxjs';
import { findChangedFile } from './changed-file';
import { explain, type FailureRule, isUnreadableReply } from './failure-rules';
import { type Fields, type FormValue, given, multipart } from './fields';
import { hasForeignPictures, withKnownPictures } from './known-pictures';

/** What an operation sends. */
interface RestRequest {
  readonly query?: Fields<string | number | boolean>;
  readonly body?: Fields<unknown>;
  /** Multipart body, in place of the JSON one. */
  readonly form?: Fields<FormValue>;
  /** Milliseconds after which a server that says nothing counts as out of reach. */
  readonly timeout?: number;
  /** Asked in this order what the caller receives; `common` stands behind the last. */
  readonly failures?: readonly FailureRule[];
}

/** Makes the result of the server's reply. Without it the operation has none. */
interface ReadsReply<Reply, Result> {
  readonly reply: (reply: Reply) => Result;
}

interface Send {
  (path: string, request?: RestRequest): Promise<void>;
  <Reply extends object, Result>(
    path: string,
    request: RestRequest & ReadsReply<Reply, Result>,
  ): Promise<Result>;
}

/** Calls the platform's REST API: each call is one request, which is never repeated. */
@Service()
export class RestClient {
  private readonly http = inject(HttpClient);

  readonly get = this.sender('GET');
  readonly post = this.sender('POST');
  readonly put = this.sender('PUT');
  readonly delete = this.sender('DELETE');

  private sender(method: 'GET' | 'POST' | 'PUT' | 'DELETE'): Send {
    const hasBody = method === 'POST' || method === 'PUT';
    return async <Reply extends object, Result>(
      path: string,
      request: RestRequest & Partial<ReadsReply<Reply, Result>> = {},
    ) => {
      const { query = {}, body = {}, reply, failures = [] } = request;
      let form = request.form && multipart(request.form);
      if (form && hasForeignPictures(form)) form = await withKnownPictures(form);
      try {
        const answer = await firstValueFrom(
          this.http.request<Reply>(method, `${environment.SERVER}/api/${path}`, {
            params: given(query),
            body: form ?? (hasBody ? given(body) : undefined),
            timeout: request.timeout,
          }),
        );
        return reply && read(answer ?? ({} as Reply), reply);
      } catch (failure) {
        if (!reply && isUnreadableReply(failure)) return undefined;
        const changed = isUnheard(failure) && (await findChangedFile(form?.values()));
        throw changed || explain(failure, failures);
      }
    };
  }
}

const isUnheard = (failure: unknown) => failure instanceof HttpErrorResponse && !failure.status;

/** Reading a field that the server left out fails here, before a page works with `undefined`. */
function read<Reply extends object, Result>(answer: Reply, reply: (reply: Reply) => Result) {
  const strict = new Proxy(answer, {
    get(fields, name) {
      if (!(name in fields)) throw new TypeError(`The reply has no ${String(name)}`);
      return Reflect.get(fields, name);
    },
  });
  const result = reply(strict);
  return (result as unknown) === strict ? (answer as unknown as Result) : result;
}
