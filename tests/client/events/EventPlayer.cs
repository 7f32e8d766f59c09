using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Simulates a player who looks at everything that events show automatically: takes all awards, follows tutorials and closes all screens.</summary>
sealed class EventPlayer(TestApp app)
{
    /// <summary>A position at which a click closes the screens that have no button for it. The window is 1280 pixels wide.</summary>
    static readonly Vector2 BottomCentre = new(640, 100);

    // When a tutorial asks for no action, the default is to sleep until the game's clock has moved on. Here, the clock stands still.
    readonly TutorialPlayer _tutorialPlayer = new(app) { OnIdle = () => { } };

    /// <summary>The types of all screens that the player has seen.</summary>
    public HashSet<Type> SeenScreens { get; } = [];

    static UIScreen? Top => ScreenController.Instance.Peek();

    static bool IsOnMainScreen => Top is MainScreen && !MainScreen.Instance!.IsEditing;

    /// <summary>Whether something is still moving, so that the player has to wait.</summary>
    static bool IsBusy =>
        Top is not { Locked: false }
        || Top is SeasonPassScreen { IsWatched: true }
        || ScreenController.Instance.Locked
        || ScreenController.Instance.InTransition
        || DropSystem.Active;

    /// <summary>Handles all open screens and tutorials, and those that follow, until the player has found only the main screen twice in a row.</summary>
    /// <remarks>The player looks at the screen once a second. Looks don't count while something is moving or a tutorial is running.</remarks>
    public void ReturnToMainScreen()
    {
        int idleLooks = 0;
        for (int seconds = 0; idleLooks < 2; seconds++)
        {
            Assert.True(seconds < 300, $"Stuck at {TutorialPlayer.Describe()}");
            app.Advance(1);
            if (IsBusy)
                continue;
            // For example, a tutorial shows the building for which a new skin is made.
            if (TutorialSystem.active)
            {
                _tutorialPlayer.Act();
                continue;
            }
            SeenScreens.Add(Top!.GetType());
            if (IsOnMainScreen)
            {
                idleLooks++;
                continue;
            }
            idleLooks = 0;
            app.Click(FindButton(Top) is { } button ? app.Center(button.Rect) : BottomCentre);
        }
    }

    /// <summary>Returns the button that takes the next award or leaves the screen, or null if the screen has none.</summary>
    UIComponent? FindButton(UIScreen screen) => screen switch
    {
        SeasonPassScreen { RewardsTab: { Object.IsLive: true } awards } => FindAwardButton(awards) ?? FindCloseButton(screen),
        SeasonPassAwardScreen award => award.CollectButton,
        SeasonPassLockedAwardScreen award => award.GetButton,
        SeasonPassEndScreen end => end.CollectButton,
        ArticlesEndScreen end => end.CollectButton,
        LeaveLevelPopup race => race.LeaveButton,
        // An award was a decoration, which the player places at once.
        MainScreen => MainScreen.Instance!.EditTool.ApplyButton,
        _ => FindCloseButton(screen),
    };

    /// <summary>Returns the button that takes an award of the season, or the one that scrolls to it. Null if the player can't take any award now.</summary>
    UIComponent? FindAwardButton(SeasonPassRewardsTab awards)
    {
        int stages = SeasonPass.InstanceReadonly.progress!.data.awardsData.awards.Length;
        var available = Enumerable.Range(0, stages)
            .SelectMany(stage => new[] { awards.GetAwardView(stage, isGolden: false)!, awards.GetAwardView(stage, isGolden: true)! })
            .Where(view => view.CanTakeAward)
            .ToArray();
        if (available.Length == 0)
            return null;
        if (Array.Find(available, view => awards.Rect.ContainsScreen(app.Center(view.Rect))) is { } visible)
            return visible.TakeButton;
        return awards.LeftAwardTip.Object.IsLive ? awards.LeftAwardTip : awards.RightAwardTip;
    }

    /// <summary>Returns the visible close button. A window can have more pages outside the visible area, whose close buttons must not be clicked.</summary>
    UIComponent? FindCloseButton(UIScreen screen) =>
        screen.Object.AllBelow<RoundButton>().ToArray().FirstOrDefault(button => button.IsCross && button.Object.IsLive && IsInWindow(button));

    bool IsInWindow(UIComponent button)
    {
        float x = app.Center(button.Rect).X;
        return x > 0 && x < App.Window.Size.X;
    }
}
