using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's own message box. Used while the game has no font yet and so can't show a <see cref="MessageBox"/>.</summary>
static unsafe partial class SystemMessageBox
{
    /// <summary>How long an error message can delay the end of the process, in seconds. The player may not be at the computer.</summary>
    public const int TimeoutSeconds = 60;

    /// <summary>Shows an error that ends the process. Waits until the player closes the message, but no longer than <see cref="TimeoutSeconds"/>.</summary>
    public static void Tell(string title, string message)
    {
        try
        {
            if (OperatingSystem.IsMacOS())
            {
                // On macOS, only the main thread can show the message, and is blocked until the player closes it. If that takes long, a timer ends the process.
                using var end = new Timer(_ => Environment.Exit(1), null, TimeSpan.FromSeconds(TimeoutSeconds), Timeout.InfiniteTimeSpan);
                Show(title, message, ["Close"]);
            }
            else
                Task.Run(() => ShowError(title, message)).Wait(TimeSpan.FromSeconds(TimeoutSeconds));
        }
        catch (Exception exception) when (exception is AggregateException or InvalidOperationException)
        {
            Log.Warning((exception.InnerException ?? exception).Message);
        }
    }

    static void ShowError(string title, string message)
    {
        const uint errorIcon = 0x10, inFront = 0x10000;
        // On Windows, the error may be that SDL can't be loaded.
        if (OperatingSystem.IsWindows())
            WindowsMessageBox(0, message, title, errorIcon | inFront);
        else
            Show(title, message, ["Close"]);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int WindowsMessageBox(nint owner, string message, string title, uint options);

    /// <summary>Shows a message box and returns the index of the clicked button. Blocks the thread until then, so call it on a worker thread.</summary>
    public static int Show(string title, string message, IReadOnlyList<string> buttons)
    {
        var texts = new List<nint>();
        var choices = new SDL_MessageBoxButtonData[buttons.Count];
        for (int i = 0; i < choices.Length; i++)
            choices[i] = new()
            {
                buttonID = i,
                text = Utf8(buttons[i]),
                // Enter chooses the first button, Escape the last one.
                flags = (i == 0 ? SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT : 0)
                    | (i == choices.Length - 1 ? SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT : 0),
            };
        try
        {
            fixed (SDL_MessageBoxButtonData* first = choices)
            {
                var box = new SDL_MessageBoxData { title = Utf8(title), message = Utf8(message), numbuttons = choices.Length, buttons = first };
                int answer;
                if (!SDL_ShowMessageBox(&box, &answer))
                    throw new InvalidOperationException($"The system can't show a message: {SDL_GetError()}");
                return Math.Max(0, answer);
            }
        }
        finally
        {
            texts.ForEach(Marshal.FreeCoTaskMem);
        }

        byte* Utf8(string text)
        {
            nint copy = Marshal.StringToCoTaskMemUTF8(text);
            texts.Add(copy);
            return (byte*)copy;
        }
    }
}
