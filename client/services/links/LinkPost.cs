using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Corvane.Services;

/// <summary>Most desktops start a program for each link, and players start it twice. The game that is open comes forward and takes the link, and the new one ends.</summary>
/// <param name="dataFolder">As <see cref="AppOptions.DataFolder"/> has it.</param>
public sealed class LinkPost(string dataFolder) : IDisposable
{
    /// <summary>Milliseconds in which a program that has a link to tell does so.</summary>
    const int Patience = 2000;

    /// <summary>Milliseconds. A game that is open answers between two frames, but one that has only just been started opens its window first.</summary>
    const int PatienceWithGame = 10_000;

    /// <summary>In characters. What is more is no link.</summary>
    const int LongestLink = 1 << 16;

    readonly CancellationTokenSource _end = new();

    /// <summary>Says whose the pipe is: not all systems keep a second game from taking it away.</summary>
    IDisposable? _lock;

    NamedPipeServerStream? _pipe;

    /// <summary>To be called before the app runs, so that no second window opens for a moment.</summary>
    /// <param name="link">With which this game was started; empty when there is none.</param>
    /// <returns>False when a game that is open has taken the link.</returns>
    public async Task<bool> TryOpen(string link)
    {
        try
        {
            string folder = Engine.Platform.OpenFolder(dataFolder);
            if (TryTakePipe(folder))
                return true;
            if (await TryHandOn(link, NameFor(folder)))
                return false;
            // The other one may just have been closing.
            TryTakePipe(folder);
        }
        catch (Exception failure)
        {
            // Whatever it is, the game can be played without links.
            Log.Info($"Other programs can't hand on their links: {failure.Message}");
        }
        return true;
    }

    /// <summary>Once the app runs: takes what other programs hand on, also what came before.</summary>
    public void Listen()
    {
        // Who is started while this game still saves is no longer its guest.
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

    /// <summary>One for each player's folder. Where pipes are files, paths can't be much longer, so the folder's own may not do.</summary>
    static string NameFor(string folder) => $"corvane-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16]}";

    bool TryTakePipe(string folder)
    {
        try
        {
            _lock = new FolderLock(folder);
        }
        catch (FolderInUseException)
        {
            return false;
        }
        // One for all links: those that come while another is read wait in it.
        _pipe = new(NameFor(folder), PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
        return true;
    }

    /// <returns>False when the other game doesn't answer.</returns>
    static async Task<bool> TryHandOn(string link, string name)
    {
        try
        {
            await using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            await pipe.ConnectAsync(Patience);
            using var patience = new CancellationTokenSource(PatienceWithGame);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(link + '\n'), patience.Token);
            return await pipe.ReadAsync(new byte[1], patience.Token) == 1;
        }
        catch (Exception failure) when (failure is IOException or TimeoutException or OperationCanceledException)
        {
            Log.Info($"Another game is open, but doesn't answer: {failure.Message}");
            return false;
        }
    }

    async Task Receive(NamedPipeServerStream pipe)
    {
        while (true)
        {
            await pipe.WaitForConnectionAsync(_end.Token);
            string? link = await Read(pipe);
            if (_end.IsCancellationRequested)
                return;
            pipe.Disconnect();
            if (link == null)
                continue;
            App.Window.ComeForward();
            DeeplinkSystem.ProcessDeepLink(link);
        }
    }

    /// <returns>Null when the sender doesn't come to an end.</returns>
    async Task<string?> Read(Stream pipe)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        patience.CancelAfter(Patience);
        using var reader = new StreamReader(pipe, leaveOpen: true);
        try
        {
            if (await reader.ReadLineAsync(patience.Token) is not { Length: <= LongestLink } link)
                return null;
            await pipe.WriteAsync(new byte[1], patience.Token);
            // It hangs up once it has the answer. Whoever does so first can take away what the other hasn't read.
            await reader.ReadLineAsync(patience.Token).AsTask().Settled();
            return link;
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException)
        {
            return null;
        }
    }
}
