using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Corvane.Services;

/// <summary>Passes links from one process to another. Most systems start a new process for each link, but only one game should be open.</summary>
/// <remarks>The open game comes to the front and opens the link, and the new process ends. This also happens if players start the game twice.</remarks>
/// <param name="dataFolder">The same value as in <see cref="AppOptions.DataFolder"/>.</param>
public sealed class LinkForwarder(string dataFolder) : IDisposable
{
    /// <summary>The maximum time for connecting to another process and for receiving a link from it, in milliseconds.</summary>
    const int TransferTimeout = 2000;

    /// <summary>The maximum time until the other game answers, in milliseconds. It is long, because a game that just started opens its window first.</summary>
    const int AnswerTimeout = 10_000;

    /// <summary>The highest number of characters in a link. Anything longer is ignored.</summary>
    const int LongestLink = 1 << 16;

    readonly CancellationTokenSource _end = new();

    /// <summary>Makes sure that only one process receives links. On some systems, a second one could otherwise take over the <see cref="_pipe"/>.</summary>
    IDisposable? _lock;

    NamedPipeServerStream? _pipe;

    /// <summary>Completes when another process has connected to the <see cref="_pipe"/>.</summary>
    Task _connection = Task.CompletedTask;

    /// <summary>Passes the link to a game that is already open, if there is one. Call this before the app starts, so that no second window appears.</summary>
    /// <param name="link">The link with which this process was started. Empty if there is none.</param>
    /// <returns>Whether this process should continue. False if another game has received the link.</returns>
    public async Task<bool> TryOpen(string link)
    {
        try
        {
            string folder = Engine.Platform.OpenFolder(dataFolder);
            // Don't wait here: if another game is open, it should come to the front at once.
            if (TryTakePipe(folder, TimeSpan.Zero))
                return true;
            bool wasHandedOn = await TryHandOn(link, NameFor(folder));
            if (wasHandedOn)
                return false;
            // The other game didn't answer, perhaps because it was closing. Try again to become the process that receives links. If this fails,
            // the game runs without links from other processes.
            TryTakePipe(folder, FolderLock.MaxWait);
        }
        catch (Exception failure)
        {
            // Whatever the error is, the player can play without links.
            Log.Info($"Links from other processes can't be received: {failure.Message}");
        }
        return true;
    }

    /// <summary>Starts to receive links from other processes, including those that were sent earlier. Call this when the app is running.</summary>
    public void Listen()
    {
        // Stop receiving links when the app quits, since it may take a while to save. A game that starts in this time opens its own window.
        App.Quitting.Follow(Dispose);
        if (_pipe != null)
            Receive(_pipe).Forget();
    }

    public void Dispose()
    {
        _end.Cancel();
        _pipe?.Dispose();
        _lock?.Dispose();
    }

    /// <summary>Returns the name of the pipe for a data folder. It contains a hash of the path, because some systems limit the length of the name.</summary>
    static string NameFor(string folder) => $"corvane-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16]}";

    bool TryTakePipe(string folder, TimeSpan maxWait)
    {
        try
        {
            _lock = new FolderLock(folder, maxWait);
        }
        catch (FolderInUseException)
        {
            return false;
        }
        // There is one pipe for all links. Other processes wait while it is in use.
        _pipe = new(NameFor(folder), PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
        // Waits from now on, and not only after Listen: on Windows, the pipe would be unusable if a process connected and left in the meantime.
        _connection = _pipe.WaitForConnectionAsync(_end.Token);
        return true;
    }

    /// <summary>Passes a link to the process of the game that is already running.</summary>
    /// <returns>False if that process doesn't answer.</returns>
    static async Task<bool> TryHandOn(string link, string name)
    {
        try
        {
            await using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            await pipe.ConnectAsync(TransferTimeout);
            using var timeout = new CancellationTokenSource(AnswerTimeout);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(link + '\n'), timeout.Token);
            return await pipe.ReadAsync(new byte[1], timeout.Token) == 1;
        }
        catch (Exception failure) when (failure is IOException or TimeoutException or OperationCanceledException)
        {
            Log.Info($"Another process of the game is running, but doesn't answer: {failure.Message}");
            return false;
        }
    }

    async Task Receive(NamedPipeServerStream pipe)
    {
        while (true)
        {
            await _connection;
            string? link = await Read(pipe);
            if (_end.IsCancellationRequested)
                return;
            pipe.Disconnect();
            _connection = pipe.WaitForConnectionAsync(_end.Token);
            if (link == null)
                continue;
            App.Window.BringToFront();
            DeeplinkSystem.ProcessDeepLink(link);
        }
    }

    /// <summary>Receives a link and confirms it.</summary>
    /// <returns>The link, or null if it is too long or doesn't arrive in time.</returns>
    async Task<string?> Read(Stream pipe)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        timeout.CancelAfter(TransferTimeout);
        using var reader = new StreamReader(pipe, leaveOpen: true);
        try
        {
            string? link = await reader.ReadLineAsync(timeout.Token);
            if (link is not { Length: <= LongestLink })
                return null;
            await pipe.WriteAsync(new byte[1], timeout.Token);
            // Wait until the sender has disconnected. If this side disconnected first, the confirmation could get lost.
            await reader.ReadLineAsync(timeout.Token).AsTask().Settled();
            return link;
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException)
        {
            return null;
        }
    }
}
