using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Platform.Tests;

/// <summary>A web server that sends exactly the bytes it is told to and keeps what it was sent.</summary>
sealed class LocalServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<string, string?> answer;

    /// <param name="answer">From the request's path to the whole answer; null never answers.</param>
    public LocalServer(Func<string, string?> answer)
    {
        this.answer = answer;
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";

    public List<string> Requests { get; } = [];

    async Task Serve()
    {
        while (true)
        {
            TcpClient caller;
            try
            {
                caller = await listener.AcceptTcpClientAsync();
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                return;
            }

            _ = Task.Run(() => Answer(caller));
        }
    }

    async Task Answer(TcpClient caller)
    {
        using var _ = caller;
        var stream = caller.GetStream();
        var (buffer, request) = (new byte[65536], "");
        while (!request.Contains("\r\n\r\n"))
            request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer));
        var length = request.Split("\r\n").FirstOrDefault(l => l.StartsWith("Content-Length: "));
        while (length != null && request[(request.IndexOf("\r\n\r\n") + 4)..].Length < int.Parse(length[16..]))
            request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer));
        lock (Requests)
            Requests.Add(request);

        if (answer(request.Split(' ')[1]) is { } text)
            await stream.WriteAsync(Encoding.UTF8.GetBytes(text));
        else
            await Task.Delay(TimeSpan.FromMinutes(1));
    }

    public void Dispose() => listener.Stop();
}
