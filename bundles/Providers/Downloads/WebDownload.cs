namespace Corvane;

/// <summary>One request whose answer goes into a file. It never fails with an exception: <see cref="Error"/> tells why there is no file.</summary>
/// <param name="address">What is asked for.</param>
/// <param name="path">Where the answer goes.</param>
/// <param name="longest">An answer with more bytes isn't what was asked for, and could fill the disk.</param>
/// <param name="seconds">The request may take no longer.</param>
sealed class WebDownload(string address, string path, long longest, float seconds) : IDisposable
{
    static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource _stop = new();
    long _bytes;

    public long DownloadedBytes => Volatile.Read(ref _bytes);

    public string Error { get; private set; } = "";

    public bool IsDone { get; private set; }

    /// <summary>False when there was an error.</summary>
    public async Task<bool> Send()
    {
        _stop.CancelAfter(TimeSpan.FromSeconds(seconds));
        try
        {
            await Task.Run(Receive);
            return true;
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException or UnauthorizedAccessException or InvalidOperationException or NotSupportedException or UriFormatException)
        {
            Error = exception is OperationCanceledException ? "Request aborted" : exception.Message;
            return false;
        }
        finally
        {
            IsDone = true;
        }
    }

    public void Abort() => _stop.Cancel();

    public void Dispose() => Abort();

    async Task Receive()
    {
        using var answer = await Client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, _stop.Token);
        answer.EnsureSuccessStatusCode();
        await using var body = await answer.Content.ReadAsStreamAsync(_stop.Token);
        await using var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
        var buffer = new byte[1 << 16];
        for (int read; (read = await body.ReadAsync(buffer, _stop.Token)) > 0;)
        {
            if (DownloadedBytes + read > longest)
                throw new IOException($"The answer is longer than {longest} bytes");
            await file.WriteAsync(buffer.AsMemory(0, read), _stop.Token);
            Volatile.Write(ref _bytes, DownloadedBytes + read);
        }
    }
}
