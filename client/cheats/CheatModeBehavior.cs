using System.Security.Cryptography;
using System.Text;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>Opens the developers' console in builds that normally don't have one.</summary>
/// <remarks>Two fingers must be held in the upper corners of the screen at two starts in a row. Then a password is required.</remarks>
public static class CheatModeBehavior
{
    const string ModeSetting = "mode";
    const int NotArmed = 0, Armed = 1;

    /// <summary>How many seconds the gesture must be held, and after how many seconds without it the check ends.</summary>
    const int NeededChecks = 10, MostOtherChecks = 30;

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
        int mode = App.Platform.Settings.GetInt(ModeSetting), held = 0, others = 0;
        while (held < NeededChecks && others < MostOtherChecks)
        {
            await 1f;
            if (IsSecretClick())
                held++;
            else
                others++;
        }
        if (mode == Armed)
            App.Platform.Settings.Delete(ModeSetting);
        if (held < NeededChecks)
            return;
        Log.Info("Bingo!");
        if (mode == Armed)
            ShowBox();
        else if (mode == NotArmed)
            App.Platform.Settings.Set(ModeSetting, Armed);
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

    /// <summary>Asks for the password. The developer has only one attempt.</summary>
    static void ShowBox()
    {
        string word = "", message = "Wow! \nYou found a secret box. Do you know how to open it? \nJust remember, you only got one self :)";
        bool isAnswered = false;
        IDisposable? box = null;
        box = App.Debug.Add("?", Draw, getPosition: null);
        App.Debug.IsOpen = true;

        void Draw(DebugGui gui)
        {
            gui.Text(message);
            if (isAnswered)
                return;
            gui.Field("", ref word);
            if (!gui.Button("OK"))
                return;
            isAnswered = true;
            bool isRight = IsRight(word);
            message = isRight ? "You're good :)" : "A bet's a bet, and you lost.";
            Close(isRight).Forget();
        }

        async Task Close(bool isRight)
        {
            if (!isRight)
                await 3f;
            await Wait.NextFrame;
            box!.Dispose();
            AppVersion.App.IsCheats = isRight;
            App.Debug.IsOpen = false;
            if (isRight)
                DebugView.SetActive(true);
        }
    }

    static bool IsRight(string word) => CryptographicOperations.FixedTimeEquals(
        MD5.HashData(Encoding.Unicode.GetBytes(word.ToLowerInvariant())), Convert.FromHexString(AppVersion.App.CheatPass));
}
