using System.IO.Pipes;

namespace Corvane.Services;

/// <summary>Most desktops start a program for each link. While a game is open, the new one hands the link on to it and ends.</summary>
public sealed class LinkPost : Component
{
    /// <summary>Milliseconds. A game that is open answers at once.</summary>
    const int Patience = 300;

    readonly CancellationTokenSource _end = new();

    /// <summary>Other systems keep pipes among the files, and each player's folder is their own.</summary>
    static string Name => OperatingSystem.IsWindows() ? "corvane-links" : Path.Combine(App.Platform.DataFolder, "links");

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
        catch (Exception failure) when (failure is TimeoutException or IOException or UnauthorizedAccessException)
        {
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
        Own(_end.Cancel);
        Receive().Forget();
    }

    async Task Receive()
    {
        while (!IsDestroyed)
        {
            using var pipe = new NamedPipeServerStream(Name, PipeDirection.In, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            await pipe.WaitForConnectionAsync(_end.Token);
            using var reader = new StreamReader(pipe);
            DeeplinkSystem.ProcessDeepLink(await reader.ReadToEndAsync(_end.Token));
        }
    }
}
