using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests in which an event ends while the player is using its screens.</summary>
/// <remarks>
/// Each derived class has a table of steps, such as "reading the rules". After each step, the event ends at the same second as the
/// player's next click, or one second before it.
/// </remarks>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class EventEndTests<T> : GameTests where T : EventEndTests<T>
{
    private protected EventEndTests(StartedGame game) : base(game) { }

    /// <summary>The time at which the event ends.</summary>
    private protected abstract Timestamp End { get; }

    /// <summary>Whether the game now shows that the event has ended.</summary>
    private protected abstract bool IsEndShown { get; }

    /// <summary>Does what the player still has to do after the end of the event, such as finishing a race or leaving another scene.</summary>
    /// <returns>False if there is nothing to do.</returns>
    private protected virtual bool GoesOn() => false;

    /// <summary>Returns two test cases for each step: the player's next click comes 0 or 1 seconds after the end of the event.</summary>
    /// <param name="steps">What the player does before the event ends, by name. Each function returns the click that follows, or null.</param>
    private protected static TheoryData<string, int> Each(Dictionary<string, Func<T, Action?>> steps)
    {
        var cases = new TheoryData<string, int>();
        foreach (string step in steps.Keys)
        {
            cases.Add(step, 0);
            cases.Add(step, 1);
        }
        return cases;
    }

    /// <summary>Ends the event in a certain situation, and checks that the player gets back to the main screen without spending diamonds.</summary>
    /// <param name="reach">Brings the player into this situation. Returns the player's next click, or null for no click.</param>
    /// <param name="late">The number of seconds between the end of the event and the click.</param>
    private protected void EndAt(Func<T, Action?> reach, int late)
    {
        var (run, end) = (GameRun.Current, End);
        var click = reach((T)this);
        int cash = Inventory.InstanceReadonly.cash;
        Game.GoTo(end + Duration.Seconds(late));
        click?.Invoke();
        App.Advance(.3f);
        Game.GoTo(end + Duration.Seconds(late + 1));
        Wait(() => IsEndShown, closes: false);
        Assert.False(TutorialSystem.active);
        // Closes everything that was open before, and whatever opens in the next two seconds.
        for (int quiet = 0; quiet < 4; quiet++)
        {
            Wait(() => Top is MainScreen && !ScreenController.Instance.IsBusy && !DropSystem.Active, closes: true);
            App.Advance(.5f);
        }
        Assert.True(Inventory.InstanceReadonly.cash >= cash, $"{cash - Inventory.InstanceReadonly.cash} diamonds were spent on an event that is over.");
        Assert.False(run.IsOver || AutoScreenSystem.Locked);
        Assert.Null(Engine.App.Scenes.Persistent.Get<NativeDialog>());
    }

    /// <summary>Returns an action that clicks where the object is now, even if something else is there when the action runs.</summary>
    private protected Action ClickLater(UIRect target)
    {
        var position = App.Center(target);
        return () => App.Click(position);
    }

    /// <summary>Starts the tutorial that introduces the event, and waits for its first arrow.</summary>
    /// <returns>Null, which stands for no further click.</returns>
    private protected Action? StartIntroduction(TutorialId id)
    {
        App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() =>
        {
            if (Top is SeasonPassStartEventScreen { Locked: false })
                Top.Close();
            return TutorialSystem.IsTutorialActive(id) && TutorialBehaviour.Instance.Arrows.Count > 0;
        });
        return null;
    }

    /// <summary>Runs a step after which the player doesn't click.</summary>
    /// <returns>Always null. Every step must return the player's next click, and null stands for no click.</returns>
    private protected static Action? Do(Action step)
    {
        step();
        return null;
    }

    /// <summary>Waits for a condition. In the meantime, collects all rewards that are shown.</summary>
    /// <param name="reached">The condition.</param>
    /// <param name="closes">Whether to close all other screens, too.</param>
    void Wait(Func<bool> reached, bool closes)
    {
        for (int i = 0; !reached(); i++)
        {
            Assert.True(i < 60, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(.5f);
            if (reached() || ScreenController.Instance.IsBusy)
                continue;
            if (GoesOn())
                continue;
            if (Top is IRewardScreen)
                App.Click(App.Center(Top.Object.AllBelow<BlockButton>().ToArray().LastOrDefault()?.Rect ?? Top.Rect));
            else if (closes && Top is not MainScreen)
                App.Press(Key.Escape);
        }
    }
}
