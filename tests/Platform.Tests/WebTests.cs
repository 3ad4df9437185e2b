using System.Text;

namespace Platform.Tests;

public class WebTests : Trial
{
    static string? Answer(string path) => path switch
    {
        "/good" => "HTTP/1.1 200 OK\r\nX-Server-Time: 12\r\nContent-Length: 5\r\nConnection: close\r\n\r\nhello",
        "/moved" => "HTTP/1.1 302 Found\r\nLocation: /good\r\nContent-Length: 0\r\nConnection: close\r\n\r\n",
        "/away" => "HTTP/1.1 302 Found\r\nLocation: http://example.com/\r\nContent-Length: 0\r\nConnection: close\r\n\r\n",
        "/broken" => "HTTP/1.1 500 Broken\r\nContent-Length: 4\r\nConnection: close\r\n\r\nouch",
        "/cut" => "HTTP/1.1 200 OK\r\nContent-Length: 500\r\nConnection: close\r\n\r\nhel",
        _ => null,
    };

    [Theory]
    [InlineData("GET", "/good", 200, false, "hello")]
    [InlineData("GET", "/moved", 200, false, "hello")]
    [InlineData("POST", "/moved", 302, false, "")]
    [InlineData("GET", "/broken", 500, false, "ouch")]
    [InlineData("GET", "/cut", 0, true, "")]
    [InlineData("GET", "/silent", 0, true, "")]
    [InlineData("GET", "/away", 0, true, "")]
    public void Every_complete_answer_counts(string method, string path, int status, bool networkError, string text)
    {
        using var server = new LocalServer(Answer);
        var file = Path.Combine(Folder, "download");
        var call = new WebCall(method, server.Address + path) { Timeout = path == "/silent" ? 1 : 60, ToFile = path == "/cut" ? file : null };
        call.Send();
        Assert.False(call.IsDone);
        Until(call);

        Assert.Equal((status, networkError, text), (call.Status, call.NetworkError, Encoding.UTF8.GetString(call.Data)));
        Assert.Equal(status >= 400, call.HttpError);
        if (text == "hello")
            Assert.Equal("12", call.Headers["x-server-time"]);
        Assert.Empty(Directory.GetFiles(Folder, "download*"));
    }

    [Fact]
    public void Headers_and_body_go_out_as_given_and_only_to_where_they_are_safe()
    {
        using var server = new LocalServer(Answer);
        var call = new WebCall("POST", server.Address + "/good") { Body = "{}"u8.ToArray() };
        call.Header("Authorization", "Bearer ");
        call.Header("Content-Type", "application/json");
        call.Send();
        Until(call);
        Assert.Contains("\r\nAuthorization: Bearer \r\n", server.Requests[0]);
        Assert.Contains("\r\nContent-Type: application/json\r\n", server.Requests[0]);
        Assert.EndsWith("\r\n\r\n{}", server.Requests[0]);

        using var other = new LocalServer(_ => $"HTTP/1.1 302 Found\r\nLocation: {server.Address}/good\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        call = new WebCall("GET", other.Address);
        call.Header("X-Token", "secret");
        call.Send();
        Until(call);
        Assert.Contains("secret", other.Requests[0]);
        Assert.DoesNotContain("secret", server.Requests[1]);

        call = new WebCall("GET", "http://example.com/");
        call.Send();
        Until(call);
        Assert.Contains("only https", call.Error);
        Assert.Throws<ArgumentException>(() => call.Header("X-Name", "a\r\nX-Admin: yes"));
    }

    [Fact]
    public void A_stopped_call_never_calls_back()
    {
        using var server = new LocalServer(Answer);
        var call = new WebCall("GET", server.Address + "/good");
        call.Finished += () => Assert.Fail("It was stopped.");
        call.Send();
        call.Stop();
        Thread.Sleep(100);
        Frames(3);
    }
}
