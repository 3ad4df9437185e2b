namespace Platform;

/// <summary>An operation that is finished by the code that made it.</summary>
public sealed class Promise<T> : Operation<T>
{
    public void Keep(T result) => Finish(result);

    public void Break(string error) => Finish(error: error);

    public void Report(float progress) => Progress = progress;
}
