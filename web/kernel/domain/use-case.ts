/** One command: it checks its input and calls one operation of a port. */
export abstract class UseCase<In = void, Out = void> {
  abstract execute(input: In): Promise<Out>;
}
