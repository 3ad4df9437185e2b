using System.Text;
using Newtonsoft.Json;
using Shared.Json;

namespace Game.Net;

/// <summary>Turns records into text and back.</summary>
public sealed class JsonHandler : Handler
{
    public override Task<Request> OnRequest(Request request)
    {
        request.Content = Encoding.UTF8.GetBytes(ProtocolJson.Write(request.Content));
        return Task.FromResult(request);
    }

    public override Task<Response> OnReceive(Response response)
    {
        if (response.ResponseCode == ResponseStatusCode.BadRequest)
            response.Error = response.ReadRefusal();
        if (response.ResponseCode == ResponseStatusCode.Ok)
            response.Content = ProtocolJson.Read(Encoding.UTF8.GetString(response.Data), response.ResponseType)
                ?? throw new JsonSerializationException($"{response.Uri} was answered with nothing.");
        return Task.FromResult(response);
    }
}
