namespace Corvane;

/// <summary>Downloads one file. If that fails, no exception is thrown, but <see cref="Error"/> gives the reason.</summary>
/// <param name="address">The web address of the file.</param>
/// <param name="path">The path under which the file is stored.</param>
/// <param name="longest">The maximum size in bytes. Longer files are rejected, because they could fill the disk.</param>
/// <param name="seconds">The maximum duration of the download in seconds.</param>
sealed class WebDownload(string address, string path, long longest, float seconds) : IDisposable
{
    static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource _stop = new();
    long _bytes;

    public long DownloadedBytes => Volatile.Read(ref _bytes);

    public string Error { get; private set; } = "";

    public bool IsDone { get; private set; }

    /// <summary>How long the download took, whether it has succeeded or not. Zero until it is done.</summary>
    public TimeSpan Duration { get; private set; }

    /// <summary>Downloads the file, and returns whether this has succeeded.</summary>
    public async Task<bool> Send()
    {
        var time = System.Diagnostics.Stopwatch.StartNew();
        _stop.CancelAfter(TimeSpan.FromSeconds(seconds));
        try
        {
            await Task.Run(Receive);
            return true;
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException
            or UnauthorizedAccessException or InvalidOperationException or NotSupportedException or UriFormatException)
        {
            Error = exception is OperationCanceledException ? "Request aborted" : exception.Message;
            return false;
        }
        finally
        {
            Duration = time.Elapsed;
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
