namespace Game.Net;

/// <summary>A stage that lets everything pass; each stage changes the way that concerns it.</summary>
public abstract class Handler : IHandler
{
    public virtual Task<Request> OnRequest(Request request) => Task.FromResult(request);
    public virtual Task<Response> OnReceive(Response response) => Task.FromResult(response);
}
