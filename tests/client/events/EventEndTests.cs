using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>
/// An event ends while the player is in the middle of it. Each kind of event has a class of its own with a table of what one can be
/// doing in its windows: the event ends at each of these steps, in the very second of a click and one later.
/// </summary>
/// <typeparam name="T">The class with the table.</typeparam>
public abstract class EventEndTests<T> : GameTests where T : EventEndTests<T>
{
    private protected EventEndTests(StartedGame game) : base(game) { }

    /// <summary>Of the event.</summary>
    private protected abstract Timestamp End { get; }

    /// <summary>The player sees how it has ended.</summary>
    private protected abstract bool IsEndShown { get; }

    /// <summary>What has begun in time, and still counts, is brought to its end by the player.</summary>
    /// <returns>False for all that only needs to be closed.</returns>
    private protected virtual bool GoesOn() => false;

    /// <summary>For <see cref="MemberDataAttribute"/>: each step, and the seconds from the end to the click.</summary>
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

    /// <param name="reach">Brings the player there, and returns what they click when it is too late; null for nothing.</param>
    /// <param name="late">Seconds from the end to the click.</param>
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
        // Whatever was open before is gone when the player has seen it.
        for (int quiet = 0; quiet < 4; quiet++)
        {
            Wait(() => Top is MainScreen && !ScreenController.Instance.IsBusy && !DropSystem.Active, closes: true);
            App.Advance(.5f);
        }
        Assert.True(Inventory.InstanceReadonly.cash >= cash, $"{cash - Inventory.InstanceReadonly.cash} diamonds were spent on an event that is over.");
        Assert.False(run.IsOver || AutoScreenSystem.Locked);
        Assert.Null(Engine.App.Scenes.Persistent.Get<NativeDialog>());
    }

    /// <summary>A click on whatever lies there by then.</summary>
    private protected Action ClickLater(UIRect target)
    {
        var place = App.Center(target);
        return () => App.Click(place);
    }

    /// <summary>Somebody shows the player the way to the event.</summary>
    private protected Action? BeIntroduced(TutorialId lesson)
    {
        App.Await(new ForgetTutorial { id = lesson }.WaitForServerApprove());
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() =>
        {
            if (Top is SeasonPassStartEventScreen { Locked: false })
                Top.Close();
            return TutorialSystem.IsTutorialActive(lesson) && TutorialBehaviour.Instance.Arrows.Count > 0;
        });
        return null;
    }

    /// <summary>It is done in time.</summary>
    private protected static Action? Do(Action step)
    {
        step();
        return null;
    }

    /// <summary>What the player has got in time is looked at first.</summary>
    /// <param name="reached">Until then.</param>
    /// <param name="closes">The player closes all other windows, too.</param>
    void Wait(Func<bool> reached, bool closes)
    {
        for (int i = 0; !reached(); i++)
        {
            Assert.True(i < 60, $"Stuck at {Pupil.Describe()}");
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
