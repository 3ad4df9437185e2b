/*
 * Signs nobody in: a ping through a host that ends in a slash must succeed.
 */
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

public class HostTests() : NetworkTest(afterHost: "/")
{
    [Fact]
    public void The_address_in_the_settings_may_end_with_a_slash() => Assert.True(Ask(new PingRequest()).IsSuccess);
}
