using Shared.Protocol;

namespace Server.Tests;

static class Refusals
{
    public static async Task Refused(this Client client, ErrorCode code, IBaseRequest request) =>
        Assert.Equal((400, $$"""{"Code":{{(int)code}}}"""), await client.Post(request));
}
