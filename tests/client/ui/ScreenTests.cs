using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that open small test screens above a HUD, without the rest of the game.</summary>
public abstract class ScreenTests : IDisposable
{
    /// <summary>A screen position outside all popups, where a click hits nothing else.</summary>
    private protected static readonly Vector2 Outside = new(1200, 650);

    protected ScreenTests()
    {
        Profile.current = new ClientProfile();
        TestScreen.Steps.Clear();
        Show<Hud>();
    }

    private protected TestApp App { get; } = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(TestScreen).Assembly] });

    private protected static ScreenController Screens => ScreenController.Instance;

    private protected static Hud Hud => Screens.GetScreenNow<Hud>()!;

    /// <summary>The centre of the window, where each popup has a button.</summary>
    private protected static Vector2 Middle => Engine.App.Window.Size / 2;

    public virtual void Dispose()
    {
        BrokenPopup.FailingStep = null;
        Profile.current = null;
        EventManager.Instance.Clear();
        GameRun.End();
        App.Dispose();
    }

    /// <summary>Opens a screen, and waits until it is open.</summary>
    private protected T Show<T>() where T : UIScreen, IScreenSetup => App.Await(ScreenController.Screen<T>().Show());

    /// <summary>Waits until no screen is opening or closing any more, and the dark background has faded.</summary>
    private protected void Settle()
    {
        App.Until(() => !Screens.InTransition);
        App.Advance(.2f);
    }

    /// <summary>Checks the states that all screens must have while none of them is opening or closing.</summary>
    private protected static void CheckStates()
    {
        Assert.False(Screens.Locked);
        var top = Screens.Peek()!;
        Assert.True(top.active && top.visible);
        bool closesOnOutsideClick = top.screenControlMode is UIScreen.ScreenControlMode.Popup or UIScreen.ScreenControlMode.PopupFade;
        Assert.Equal(closesOnOutsideClick, top.popupHider.IsInteractable);
        foreach (var scene in Engine.App.Scenes.Loaded)
            if (scene.Get<UIScreen>(inactive: true) is { } screen)
            {
                Assert.False(screen.Locked);
                Assert.Equal(Screens.HasInStack(screen), screen.opened);
                Assert.Equal(screen.opened, screen.Object.Active);
                Assert.Equal(screen == top, screen.active);
            }
    }

    /// <summary>Runs an action during which a screen may fail. Not more than one error may be logged.</summary>
    private protected void AllowError(Action action)
    {
        int errors = 0;
        Log.Written += Count;
        try
        {
            App.ExpectErrors(action);
        }
        finally
        {
            Log.Written -= Count;
        }
        Assert.InRange(errors, 0, 1);

        void Count(LogEntry entry)
        {
            if (entry.Level >= LogLevel.Error)
                errors++;
        }
    }
}
