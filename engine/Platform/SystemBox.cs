using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's own message box, for the time before the game has a font.</summary>
static unsafe class SystemBox
{
    /// <summary>Seconds until a last message goes by itself: a machine that starts the game unattended must not wait for ever.</summary>
    public const int Patience = 60;

    /// <summary>A last message before the process ends.</summary>
    public static void Tell(string title, string message)
    {
        try
        {
            if (OperatingSystem.IsMacOS())
            {
                // There only the main thread can show it, so another one has the patience.
                using var end = new Timer(_ => Environment.Exit(1), null, TimeSpan.FromSeconds(Patience), Timeout.InfiniteTimeSpan);
                Show(title, message, ["Close"]);
            }
            else
                Task.Run(() => Show(title, message, ["Close"])).Wait(TimeSpan.FromSeconds(Patience));
        }
        catch (Exception exception) when (exception is AggregateException or InvalidOperationException)
        {
            Log.Warning((exception.InnerException ?? exception).Message);
        }
    }

    /// <summary>Waits for the player, so call it on a worker.</summary>
    public static int Show(string title, string message, IReadOnlyList<string> buttons)
    {
        var texts = new List<nint>();
        var choices = new SDL_MessageBoxButtonData[buttons.Count];
        for (int i = 0; i < choices.Length; i++)
            choices[i] = new()
            {
                buttonID = i,
                text = Utf8(buttons[i]),
                // Enter means the first one, Escape the last.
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
