namespace Utils.Threading;

/// <summary>Offered to authors: works on other threads and brings the results back through a dispatcher.</summary>
public sealed class ThreadPoolExecutor(IDispatcher dispatcher)
{
    public IThreadPoolResult QueueUserWorkItem(Action action) => QueueUserWorkItem(() =>
    {
        action();
        return true;
    });

    public IThreadPoolResult<T> QueueUserWorkItem<T>(Func<T> function)
    {
        var result = new ThreadPoolResult<T>();
        ThreadPool.QueueUserWorkItem(_ =>
        {
            try
            {
                var value = function();
                dispatcher.Dispatch(() => result.Resolve(value));
            }
            catch (Exception e)
            {
                dispatcher.Dispatch(() => result.Resolve(e));
            }
        });
        return result;
    }
}
