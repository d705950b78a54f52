using System.Reactive.Linq;

namespace Pembra;

public delegate IObservable<T> ErrorObserableDecorator<T, in TException>(IObservable<T> source, TException failure, int count);

public static class RetryExtensions
{
    /// <summary>
    /// Lets <paramref name="classify"/> choose for each failure: pass it on, hand it to the handler, or end without a value.
    /// </summary>
    public static IObservable<T> OnErrorUserConfirmRetry<T, TException>(
        this IObservable<T> source, ErrorObserableDecorator<T, TException> handler, Func<TException, ErrorHandleState> classify)
        where TException : Exception =>
        Observable.Defer(() =>
        {
            int count = 0;
            return Guarded();

            IObservable<T> Guarded() => source.Catch((TException failure) =>
            {
                count++;
                return classify(failure) switch
                {
                    ErrorHandleState.Terminate => Observable.Empty<T>(),
                    ErrorHandleState.Retry => handler(Guarded(), failure, count),
                    _ => Observable.Throw<T>(failure),
                };
            });
        });
}
