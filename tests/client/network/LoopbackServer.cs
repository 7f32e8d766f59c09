using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Authentication;

namespace Corvane.Client.Tests;

/// <summary>A TCP server on this machine, which passes each connection to a callback of the test.</summary>
sealed class LoopbackServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource _ending = new();
    readonly Func<NetworkStream, CancellationToken, Task> _serve;

    public LoopbackServer(Func<NetworkStream, CancellationToken, Task> serve)
    {
        _serve = serve;
        _listener.Start();
        _ = AcceptAll();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>The server's host and port, separated by a colon.</summary>
    public string Address => $"127.0.0.1:{Port}";

    /// <summary>Returns the address of a port on which no server is listening.</summary>
    public static string ClosedAddress()
    {
        using var server = new LoopbackServer((_, _) => Task.CompletedTask);
        return server.Address;
    }

    /// <summary>Creates a server that accepts WebSocket connections and passes them to a callback.</summary>
    public static LoopbackServer OfSockets(Func<WebSocket, CancellationToken, Task> serve) => new(async (stream, ending) =>
    {
        string key = (await ReadHead(stream, ending))
            .First(line => line.StartsWith("Sec-WebSocket-Key:", StringComparison.OrdinalIgnoreCase)).Split(':')[1].Trim();
        byte[] accept = System.Security.Cryptography.SHA1.HashData(System.Text.Encoding.ASCII.GetBytes(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11"));
        await Write(stream,
            $"HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: {Convert.ToBase64String(accept)}\r\n\r\n");
        using var socket = WebSocket.CreateFromStream(stream, new WebSocketCreationOptions { IsServer = true });
        await serve(socket, ending);
    });

    /// <summary>Creates a web server that responds to each request with the next of these pages. The last page is repeated.</summary>
    public static LoopbackServer OfPages(params (int status, string text)[] pages)
    {
        int next = 0;
        return new(async (stream, ending) =>
        {
            await ReadHead(stream, ending);
            var (status, text) = pages[Math.Min(next++, pages.Length - 1)];
            await Write(stream, $"HTTP/1.1 {status} Page\r\nContent-Length: {System.Text.Encoding.UTF8.GetByteCount(text)}\r\nConnection: close\r\n\r\n{text}");
        });
    }

    public static ValueTask Write(Stream stream, string text) => stream.WriteAsync(System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>The number of connections so far.</summary>
    public int Served { get; private set; }

    public void Dispose()
    {
        _ending.Cancel();
        _listener.Dispose();
    }

    static async Task<List<string>> ReadHead(NetworkStream stream, CancellationToken ending)
    {
        var lines = new List<string>();
        using var reader = new StreamReader(stream, leaveOpen: true);
        while (await reader.ReadLineAsync(ending) is { Length: > 0 } line)
            lines.Add(line);
        return lines;
    }

    async Task AcceptAll()
    {
        while (true)
        {
            var client = await _listener.AcceptTcpClientAsync(_ending.Token);
            Served++;
            _ = Serve(client);
        }
    }

    async Task Serve(TcpClient client)
    {
        using (client)
            try
            {
                await _serve(client.GetStream(), _ending.Token);
            }
            catch (Exception failure) when (failure is IOException or WebSocketException or OperationCanceledException or AuthenticationException)
            {
                // The client has closed the connection first, or the test has ended.
            }
    }
}
