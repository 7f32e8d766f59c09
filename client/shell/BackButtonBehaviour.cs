using Corvane.Network;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Shell;

/// <summary>What the back key does: Escape on a keyboard. When nothing on the screen wants it, the player is asked whether to quit.</summary>
public sealed class BackButtonBehaviour : Component, IUpdate
{
    static readonly Lkey Title = ("UI.MainScreen.ExitGameHeader", "Leaving?");
    static readonly Lkey Desc = ("UI.MainScreen.ExitGameMessage", "Are you sure you want to quit? The farm will wait for you.");

    /// <summary>The player sees that question, and no other has taken its place.</summary>
    static bool IsAsking => MobileNative.IsAsking && MobileNative.Awaits(Done);

    public enum QuitWay
    {
        /// <summary>The game ends as when its window is closed.</summary>
        Normal = 0,

        /// <summary>The device ends the game.</summary>
        Force = 1,
        Default = Force,

        /// <summary>First takes the connection and everything on the screen down.</summary>
        Unload = 2,
    }

    public void Update()
    {
        // While the game loads there is nothing to go back from.
        if (Initialization.Initialized)
            CheckInput();
    }

    public static void CheckInput()
    {
        // Another question of the device, such as after a lost connection, needs its own answer: it would never come any more.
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
        // An impatient second press must not ask that while the first one still closes a screen, or a scene is about to begin.
        if (!screens.Locked && (TutorialSystem.active || !screens.TryHandleBack() && !screens.IsBusy))
            ShowNativeQuitPopup();
    }

    /// <summary>Asks whether to quit, or takes the question back.</summary>
    public static void ShowNativeQuitPopup()
    {
        if (IsAsking)
        {
            MobileNative.Dismiss();
            return;
        }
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
        try
        {
            await Connection.Disconnect(resetProfile: true);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        for (int i = App.Scenes.Loaded.Count - 1; i >= 0; i--)
            await App.Scenes.Loaded[i].UnloadAsync();
    }
}
