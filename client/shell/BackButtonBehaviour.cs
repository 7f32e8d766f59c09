using Corvane.Network;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Shell;

/// <summary>Handles the back key, which is Escape on a keyboard. If nothing else on the screen uses the key, asks whether to quit.</summary>
public sealed class BackButtonBehaviour : Component, IUpdate
{
    static readonly Lkey Title = ("UI.MainScreen.ExitGameHeader", "Leaving?");
    static readonly Lkey Desc = ("UI.MainScreen.ExitGameMessage", "Are you sure you want to quit? The farm will wait for you.");

    /// <summary>Whether the open message box is the question about quitting.</summary>
    static bool IsAsking => MobileNative.IsAsking && MobileNative.Awaits(Done);

    public enum QuitWay
    {
        /// <summary>Quits like closing the game's window.</summary>
        Normal = 0,

        /// <summary>Quits through <see cref="DeviceUtils.ForceExit"/>. On the desktop, this is the same as <see cref="Normal"/>.</summary>
        Force = 1,
        Default = Force,

        /// <summary>Closes the connection and unloads all scenes before quitting.</summary>
        Unload = 2,
    }

    public void Update()
    {
        if (Initialization.Initialized)
            CheckInput();
    }

    public static void CheckInput()
    {
        // The key is ignored while another message box is open, for example after a lost connection. Asking here would replace that box without answering it.
        if (!App.Input.Pressed(Key.Escape) || (MobileNative.IsAsking && !IsAsking))
            return;
        if (IsAsking)
        {
            ShowNativeQuitPopup();
            return;
        }
        if (Scenario.TryHandleBack())
            return;
        var screens = ScreenController.Instance;
        // If the player presses the key twice, the second press must not ask about quitting while the first one is still closing a screen.
        if (!screens.Locked && (TutorialSystem.active || !screens.TryHandleBack() && !screens.IsBusy))
            ShowNativeQuitPopup();
    }

    /// <summary>Asks whether to quit, or closes this question if it is already open.</summary>
    public static void ShowNativeQuitPopup()
    {
        if (IsAsking)
            MobileNative.Dismiss();
        else
            MobileNative.Confirm(Title.ToString(), Desc.ToString(), GlobalKeys.Yes.ToString(), GlobalKeys.No.ToString(), Done);
    }

    public static async Task Quit(QuitWay way)
    {
        Log.Info($"Quit: {way}");
        if (way == QuitWay.Force)
        {
            DeviceUtils.ForceExit();
            return;
        }
        if (way == QuitWay.Unload)
            await Unload();
        AppQuit();
    }

    public static void AppQuit()
    {
        Log.Info("AppQuit");
        App.Quit();
    }

    static void Done(MobileNative.ButtonCode code)
    {
        if (code == MobileNative.ButtonCode.Yes)
            Quit(QuitWay.Force).Forget();
    }

    static async Task Unload()
    {
        await Guard.RunAsync(() => Connection.Disconnect(resetProfile: true));
        for (int i = App.Scenes.Loaded.Count - 1; i >= 0; i--)
            await App.Scenes.Loaded[i].UnloadAsync();
    }
}
