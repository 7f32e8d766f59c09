using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>What all events of games have in common: what is done in their main screen, and a place that is paid in the end.</summary>
public abstract class MinigameEndTests<T, TData> : EventEndTests<T> where T : MinigameEndTests<T, TData> where TData : TLEEventData
{
    private protected MinigameEndTests() : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false })
    {
        var data = GameData.All<TData>().Single();
        (data.enabled.settingsEnabled, data.level) = (true, 1);
        Game.GoTo(data.NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo.HasProgressData));
        Event = PromoSystem.GameEvents.OfType<TLEEventPromoBehaviour>().Single();
        Give(ItemStack.Cash(50));
    }

    private protected TLEEventPromoBehaviour Event { get; }

    private protected override Timestamp End => Event.TimeRange!.Value.end;

    /// <summary>The next run can begin.</summary>
    private protected override bool IsEndShown => Event.promoState != PromoState.Active;

    /// <summary>Without a ranking, what a game has brought after the end stays until the player has seen it.</summary>
    private protected override bool GoesOn()
    {
        if (Top is not MinigamesMainScreen { Locked: false } || Event.HasLeaderboard)
            return false;
        App.Press(Key.Escape);
        return true;
    }

    /// <summary>For <see cref="MemberDataAttribute"/>: each step, the seconds from the end to the click, and whether the player has a place.</summary>
    private protected static TheoryData<string, int, bool> EachWithAndWithoutPlace(Dictionary<string, Func<T, Action?>> steps)
    {
        var cases = new TheoryData<string, int, bool>();
        foreach (string step in steps.Keys)
        {
            cases.Add(step, 0, true);
            cases.Add(step, 1, true);
            cases.Add(step, 1, false);
        }
        return cases;
    }

    private protected void EndAt(Func<T, Action?> reach, int late, bool hasPlace)
    {
        if (hasPlace)
            App.Await(new Cheat.AddTLEEventScore { data = Event.Data, amount = 60 }.WaitForServerApprove());
        Assert.Equal(hasPlace, Event.HasLeaderboard);
        EndAt(reach, late);
    }

    private protected static Dictionary<string, Func<T, Action?>> With(Dictionary<string, Func<T, Action?>> own) => new(own)
    {
        ["on the farm"] = _ => null,
        ["being introduced"] = test => test.BeIntroduced(test.Event.IntroTutorialId),
        ["looking at the event"] = test => Do(() => test.Open()),
        ["going to play"] = test => test.ClickLater(test.Open().PlayButton.Button.Rect),
        ["beginning to play"] = test => Do(test.ClickLater(test.Open().PlayButton.Button.Rect)),
        ["buying a life"] = test => test.ClickLater(test.FindLives()),
        ["looking at a new life"] = test =>
        {
            test.App.Click(test.FindLives());
            test.App.Until(() => Top is SuccessBuyScreen { Locked: false });
            return null;
        },
    };

    private protected MinigamesMainScreen Open()
    {
        App.Await(Event.ShowMainScreen(Event.CreateScreenData(false)));
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Advance(.5f);
        return (MinigamesMainScreen)Top;
    }

    private protected void Give(ItemStack stack) => App.Await(new Gift { stacks = [stack] }.WaitForServerApprove());

    UIRect FindLives()
    {
        Give(Event.Life.WithAmount(-Event.Life.amount));
        App.Click(Open().PlayButton.Button.Rect);
        App.Until(() => Top is AddEventLifeScreen { Locked: false });
        App.Advance(1);
        return ((AddEventLifeScreen)Top).Rows.First(row => row.StateType == ItemUIStateType.Offer).CurrentState!.BuyButton.Rect;
    }
}
