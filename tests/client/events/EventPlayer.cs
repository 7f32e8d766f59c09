using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Simulates a player who looks at everything that events show automatically: takes all awards, follows tutorials and closes all screens.</summary>
sealed class EventPlayer(TestApp app)
{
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

    /// <summary>Handles all open screens and tutorials, and those that follow, until only the main screen has been visible for two seconds.</summary>
    public void ReturnToMainScreen()
    {
        int quietSeconds = 0;
        for (int seconds = 0; quietSeconds < 2; seconds++)
        {
            Assert.True(seconds < 300, $"Stuck at {TutorialPlayer.Describe()}");
            app.Advance(1);
            if (IsBusy)
                continue;
            // If the player has received a skin, a tutorial shows the building for which it is made.
            if (TutorialSystem.active)
            {
                _tutorialPlayer.Act();
                continue;
            }
            SeenScreens.Add(Top!.GetType());
            if (IsOnMainScreen)
            {
                quietSeconds++;
                continue;
            }
            quietSeconds = 0;
            // A click at the bottom closes the screens that have no button for it.
            app.Click(FindButton(Top) is { } button ? app.Center(button.Rect) : new Vector2(640, 100));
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
        // The player is placing a decoration.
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
        screen.Object.AllBelow<RoundButton>().ToArray()
            .FirstOrDefault(button => button.IsCross && button.Object.IsLive && app.Center(button.Rect).X > 0 && app.Center(button.Rect).X < App.Window.Size.X);
}
