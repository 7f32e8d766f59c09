using System.Security.Cryptography;
using System.Text;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Opens the developers' console in builds that normally don't have one.</summary>
/// <remarks>Two fingers must be held in the upper corners of the screen at two starts in a row. Then a password is required.</remarks>
public static class CheatModeBehavior
{
    /// <summary>The stored setting that is <see cref="Armed"/> after a start with the gesture. Values other than these two disable the gesture.</summary>
    const string ModeSetting = "mode";
    const int NotArmed = 0, Armed = 1;

    static bool s_hasWatched;

    /// <summary>Starts to watch for the gesture that opens the console. Does nothing after the first call, or if the build has no password for it.</summary>
    public static void WatchOnce()
    {
        if (s_hasWatched || AppVersion.App.CheatPass == "" || AppVersion.App.IsCheats)
            return;
        s_hasWatched = true;
        Watch().Forget();
    }

    static async Task Watch()
    {
        int mode = App.Platform.Settings.GetInt(ModeSetting);
        bool wasMade = await WaitForGesture();
        if (wasMade)
            Log.Info("Bingo!");
        switch (mode)
        {
            case NotArmed when wasMade:
                App.Platform.Settings.Set(ModeSetting, Armed);
                break;
            case Armed:
                // The gesture of the previous start counts only for this one.
                App.Platform.Settings.Delete(ModeSetting);
                if (wasMade)
                    await ShowBox();
                break;
        }
    }

    /// <summary>Checks the gesture once a second. Returns true when it was held for 10 seconds in all, or false after 30 seconds without it.</summary>
    static async Task<bool> WaitForGesture()
    {
        int held = 0, idle = 0;
        while (held < 10 && idle < 30)
        {
            await 1f;
            if (IsSecretClick())
                held++;
            else
                idle++;
        }
        return held == 10;
    }

    /// <summary>Returns whether exactly two fingers touch the screen, one in each upper corner.</summary>
    static bool IsSecretClick()
    {
        const float edge = .25f;
        if (App.Input.Touches is not [var first, var second])
            return false;
        var (left, right) = first.Position.X < second.Position.X ? (first.Position, second.Position) : (second.Position, first.Position);
        var size = App.Window.Size;
        return left.X < size.X * edge && right.X > size.X * (1 - edge) && Math.Min(left.Y, right.Y) > size.Y * (1 - edge);
    }

    /// <summary>Asks for the password, and opens the console if it is right. The developer has only one attempt.</summary>
    static async Task ShowBox()
    {
        string word = "", message = "Wow! \nYou found a secret box. Do you know how to open it? \nJust remember, you only got one self :)";
        var answer = new TaskCompletionSource<bool>();
        var box = App.Debug.Add("?", Draw);
        App.Debug.IsOpen = true;
        bool isRight = await answer.Task;
        message = isRight ? "You're good :)" : "A bet's a bet, and you lost.";
        if (!isRight)
            await 3f;
        // The answer comes while the panels are being drawn, so they change in the next frame.
        await Wait.NextFrame;
        box.Dispose();
        AppVersion.App.IsCheats = isRight;
        App.Debug.IsOpen = false;
        if (isRight)
            DebugView.SetActive(true);

        void Draw(DebugGui gui)
        {
            gui.Text(message);
            if (answer.Task.IsCompleted)
                return;
            gui.Field("", ref word);
            if (gui.Button("OK"))
                answer.SetResult(IsRight(word));
        }
    }

    /// <summary>Compares a word with the password. The build contains only the MD5 hash of the lower-case password in UTF-16, as hexadecimal digits.</summary>
    static bool IsRight(string word) => CryptographicOperations.FixedTimeEquals(
        MD5.HashData(Encoding.Unicode.GetBytes(word.ToLowerInvariant())), Convert.FromHexString(AppVersion.App.CheatPass));
}
