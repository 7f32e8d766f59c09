using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Corvane.Services;

/// <summary>Most desktops start a program for each link, and players start it twice. While a game is open, it comes forward and takes the link, and the new one ends.</summary>
public sealed class LinkPost : Component
{
    /// <summary>Milliseconds. A game that is open answers between two frames, and a program that only has a link to tell does so at once.</summary>
    const int Patience = 2000;

    /// <summary>In characters. What is more is no link.</summary>
    const int LongestLink = 1 << 16;

    readonly CancellationTokenSource _end = new();

    /// <summary>Before the app runs, so that no second window opens for a moment.</summary>
    /// <param name="link">Empty when there is none.</param>
    /// <param name="dataFolder">As <see cref="AppOptions.DataFolder"/> has it.</param>
    /// <returns>False when no game is open, or when it doesn't answer.</returns>
    public static async Task<bool> TryHandOn(string link, string dataFolder)
    {
        try
        {
            await using var pipe = new NamedPipeClientStream(".", NameFor(Engine.Platform.OpenFolder(dataFolder)), PipeDirection.InOut, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            // Once: whoever starts the first game must not wait for another one.
            pipe.Connect(0);
            using var patience = new CancellationTokenSource(Patience);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(link + '\n'), patience.Token);
            return await pipe.ReadAsync(new byte[1], patience.Token) == 1;
        }
        catch (Exception failure)
        {
            // Whatever it is, this program can do it itself.
            Log.Info($"No other game is open: {failure.Message}");
            return false;
        }
    }

    /// <summary>The player has logged in: this is the game that all others make way for from now on.</summary>
    public static void Open() => Utils.GetGlobalScript<LinkPost>();

    protected override void OnCreate()
    {
        // One for all links: those that come while another is read wait in it.
        var pipe = new NamedPipeServerStream(NameFor(App.Platform.DataFolder), PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
        Own(() =>
        {
            _end.Cancel();
            pipe.Dispose();
        });
        Receive(pipe).Forget();
    }

    /// <summary>One for each player's folder. Where pipes are files, paths can't be much longer, so the folder's own may not do.</summary>
    static string NameFor(string folder) => $"corvane-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16]}";

    async Task Receive(NamedPipeServerStream pipe)
    {
        while (true)
        {
            await pipe.WaitForConnectionAsync(_end.Token);
            string? link = await Read(pipe);
            if (IsDestroyed)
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
