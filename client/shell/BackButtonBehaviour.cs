using Corvane.Network;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Shell;

/// <summary>Handles the back key, which is Escape on a keyboard. If nothing else can use the key, asks whether to quit the game.</summary>
public sealed class BackButtonBehaviour : Component, IUpdate
{
    static readonly Lkey Title = ("UI.MainScreen.ExitGameHeader", "Leaving?");
    static readonly Lkey Desc = ("UI.MainScreen.ExitGameMessage", "Are you sure you want to quit? The farm will wait for you.");

    /// <summary>How to quit the game. A player who answers the question with yes quits with <see cref="Default"/>.</summary>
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

    static bool IsAskingToQuit => MobileNative.IsAsking && MobileNative.Awaits(Done);

    public void Update()
    {
        if (Initialization.Initialized)
            CheckInput();
    }

    /// <summary>Handles the back key if the player has pressed it in this frame.</summary>
    public static void CheckInput()
    {
        if (App.Input.Pressed(Key.Escape) && !TryHandleElsewhere())
            ShowNativeQuitPopup();
    }

    /// <summary>Asks whether to quit. If this question is already open, closes it instead.</summary>
    public static void ShowNativeQuitPopup()
    {
        if (IsAskingToQuit)
            MobileNative.Dismiss();
        else
            MobileNative.Confirm(Title.ToString(), Desc.ToString(), GlobalKeys.Yes.ToString(), GlobalKeys.No.ToString(), Done);
    }

    public static async Task Quit(QuitWay way)
    {
        Log.Info($"Quit: {way}");
        if (way == QuitWay.Unload)
            await Unload();
        if (way == QuitWay.Force)
            DeviceUtils.ForceExit();
        else
            AppQuit();
    }

    /// <summary>Quits immediately. Usually called by <see cref="Quit"/>.</summary>
    public static void AppQuit()
    {
        Log.Info("AppQuit");
        App.Quit();
    }

    /// <summary>Passes the back key to the open scenario or screen, or ignores it if the player must first wait or answer a message box.</summary>
    /// <returns>False if the key should open or close the question about quitting instead.</returns>
    static bool TryHandleElsewhere()
    {
        // Other message boxes need an answer, for example after a lost connection.
        if (MobileNative.IsAsking)
            return !IsAskingToQuit;
        if (Scenario.TryHandleBack())
            return true;
        var screens = ScreenController.Instance;
        if (screens.Locked)
            return true;
        // During a tutorial, the key closes no screen, because the tutorial may need it.
        if (TutorialSystem.active)
            return false;
        // If the player presses the key twice, the first press may still be closing a screen. The second one then does nothing.
        return screens.TryHandleBack() || screens.IsBusy;
    }

    /// <summary>Receives the player's answer to the question about quitting.</summary>
    static void Done(MobileNative.ButtonCode code)
    {
        if (code == MobileNative.ButtonCode.Yes)
            Quit(QuitWay.Default).Forget();
    }

    static async Task Unload()
    {
        await Guard.RunAsync(() => Connection.Disconnect(resetProfile: true));
        for (int i = App.Scenes.Loaded.Count - 1; i >= 0; i--)
            await App.Scenes.Loaded[i].UnloadAsync();
    }
}
