using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Corvane.Services;

/// <summary>Most desktops start a program for each link. While a game is open, the new one hands the link on to it and ends.</summary>
public sealed class LinkPost : Component
{
    /// <summary>Milliseconds. A game that is open answers at once, and so does a program that only has a link to tell.</summary>
    const int Patience = 300;

    /// <summary>In characters. What is more is no link.</summary>
    const int LongestLink = 1 << 16;

    readonly CancellationTokenSource _end = new();

    /// <summary>One for each player's folder. Where pipes are files, paths can't be much longer, so the folder's own may not do.</summary>
    static string Name => $"corvane-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(App.Platform.DataFolder)))[..16]}";

    /// <returns>False when no game is open.</returns>
    public static bool TryHandOn(string link)
    {
        if (link == "" || !DeeplinkSystem.IsEnabled)
            return false;
        try
        {
            using var pipe = new NamedPipeClientStream(".", Name, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(Patience);
            using var writer = new StreamWriter(pipe);
            writer.Write(link);
            return true;
        }
        catch (Exception failure)
        {
            // Whatever it is, this program can open the link itself.
            Log.Info($"No open game takes the link: {failure.Message}");
            return false;
        }
    }

    /// <summary>The player has logged in: this is the game that gets the links from now on.</summary>
    public static void Open()
    {
        if (DeeplinkSystem.IsEnabled)
            Utils.GetGlobalScript<LinkPost>();
    }

    protected override void OnCreate()
    {
        // One for all links: those that come while another is read wait in it.
        var pipe = new NamedPipeServerStream(Name, PipeDirection.In, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
        Own(() =>
        {
            _end.Cancel();
            pipe.Dispose();
        });
        Receive(pipe).Forget();
    }

    async Task Receive(NamedPipeServerStream pipe)
    {
        while (true)
        {
            await pipe.WaitForConnectionAsync(_end.Token);
            string link = await Read(pipe);
            if (IsDestroyed)
                return;
            pipe.Disconnect();
            DeeplinkSystem.ProcessDeepLink(link);
        }
    }

    /// <returns>Empty when the sender doesn't come to an end.</returns>
    async Task<string> Read(Stream pipe)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        patience.CancelAfter(Patience);
        using var reader = new StreamReader(pipe, leaveOpen: true);
        char[] link = new char[LongestLink];
        try
        {
            int length = await reader.ReadBlockAsync(link, patience.Token);
            return length < LongestLink ? new(link, 0, length) : "";
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException)
        {
            return "";
        }
    }
}
