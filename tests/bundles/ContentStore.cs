using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Corvane.Bundles.Tests;

/// <summary>How the test server responds to a request.</summary>
public enum Answer
{
    Whole,

    /// <summary>Sends the whole file, a little at a time.</summary>
    Slow,
    Missing,
    Broken,

    /// <summary>Announces the size of the file, but closes the connection in the middle of it.</summary>
    Cut,

    /// <summary>Announces no size and closes the connection in the middle of the file.</summary>
    Short,

    /// <summary>Sends a file of the right size, but with wrong content.</summary>
    Foreign,

    /// <summary>Never stops sending.</summary>
    Endless,

    /// <summary>Sends half of the file and then nothing, but keeps the connection open.</summary>
    Stalled,

    /// <summary>Closes the connection without a response.</summary>
    Silent,
}

/// <summary>A local server for bundles. It responds in the way that a test chooses, even wrongly.</summary>
sealed class ContentStore : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource _stop = new();
    readonly IReadOnlyDictionary<string, byte[]> _files;

    public ContentStore(TestBuild build, Answer answer = Answer.Whole)
    {
        _files = build.Files;
        Answer = answer;
        _listener.Start();
        _ = Serve();
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/content/";

    public Answer Answer { get; set; }

    public ConcurrentQueue<string> Requests { get; } = [];

    public void Dispose()
    {
        _stop.Cancel();
        _listener.Stop();
    }

    async Task Serve()
    {
        try
        {
            while (true)
                _ = Reply(await _listener.AcceptTcpClientAsync(_stop.Token));
        }
        catch (Exception exception) when (exception is OperationCanceledException or SocketException)
        {
        }
    }

    async Task Reply(TcpClient client)
    {
        using (client)
            try
            {
                var stream = client.GetStream();
                using var reader = new StreamReader(stream, Encoding.ASCII, leaveOpen: true);
                string file = (await reader.ReadLineAsync(_stop.Token))!.Split(' ')[1]["/content/".Length..];
                while (!string.IsNullOrEmpty(await reader.ReadLineAsync(_stop.Token)))
                {
                }
                Requests.Enqueue(file);
                await Write(stream, _files.GetValueOrDefault(file));
            }
            catch (Exception exception) when (exception is IOException or OperationCanceledException)
            {
                // The game has closed the connection, or the test has ended.
            }
    }

    async Task Write(Stream stream, byte[]? file)
    {
        if (file == null || Answer is Answer.Missing or Answer.Broken)
        {
            await Head(Answer == Answer.Broken ? "500 Internal Server Error" : "404 Not Found", 0);
            return;
        }
        int half = file.Length / 2;
        switch (Answer)
        {
            case Answer.Whole:
                await Head("200 OK", file.Length);
                await stream.WriteAsync(file, _stop.Token);
                break;
            case Answer.Slow:
                await Head("200 OK", file.Length);
                foreach (byte[] part in file.Chunk(file.Length / 10 + 1))
                {
                    await stream.WriteAsync(part, _stop.Token);
                    await Task.Delay(60, _stop.Token);
                }
                break;
            case Answer.Cut:
                await Head("200 OK", file.Length);
                await stream.WriteAsync(file.AsMemory(0, half), _stop.Token);
                break;
            case Answer.Short:
                await Head("200 OK", null);
                await stream.WriteAsync(file.AsMemory(0, half), _stop.Token);
                break;
            case Answer.Foreign:
                await Head("200 OK", file.Length);
                await stream.WriteAsync(new byte[file.Length], _stop.Token);
                break;
            case Answer.Endless:
                await Head("200 OK", null);
                while (true)
                    await stream.WriteAsync(new byte[1 << 16], _stop.Token);
            case Answer.Stalled:
                await Head("200 OK", file.Length);
                await stream.WriteAsync(file.AsMemory(0, half), _stop.Token);
                await Task.Delay(Timeout.Infinite, _stop.Token);
                break;
        }

        ValueTask Head(string status, int? length) =>
            stream.WriteAsync(
                Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\n{(length == null ? "" : $"Content-Length: {length}\r\n")}Connection: close\r\n\r\n"),
                _stop.Token);
    }
}
