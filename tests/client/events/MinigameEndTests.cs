using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests in which an event with mini-games ends. Contains the steps that are the same in all of these events.</summary>
public abstract class MinigameEndTests<T, TData> : EventEndTests<T> where T : MinigameEndTests<T, TData> where TData : TLEEventData
{
    private protected MinigameEndTests()
        : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false })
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

    private protected override bool IsEndShown => Event.promoState != PromoState.Active;

    /// <summary>Closes the event's screen if the player isn't on a leaderboard, since the event then ends only on the <see cref="MainScreen"/>.</summary>
    /// <returns>Whether it closed the screen.</returns>
    private protected override bool GoesOn()
    {
        if (Top is not MinigamesMainScreen { Locked: false } || Event.HasLeaderboard)
            return false;
        App.Press(Key.Escape);
        return true;
    }

    /// <summary>Returns test cases: a step, the seconds from the event's end to the click, and whether the player is on a leaderboard.</summary>
    private protected static TheoryData<string, int, bool> EachWithAndWithoutRank(Dictionary<string, Func<T, Action?>> steps)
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

    private protected void EndAt(Func<T, Action?> reach, int late, bool hasRank)
    {
        if (hasRank)
            App.Await(new Cheat.AddTLEEventScore { data = Event.Data, amount = 60 }.WaitForServerApprove());
        Assert.Equal(hasRank, Event.HasLeaderboard);
        EndAt(reach, late);
    }

    private protected static Dictionary<string, Func<T, Action?>> With(Dictionary<string, Func<T, Action?>> own) => new(own)
    {
        ["on the farm"] = _ => null,
        ["being introduced"] = test => test.StartIntroduction(test.Event.IntroTutorialId),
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

    private protected void Give(ItemStack stack) => App.Await(new ChangeInventory { stacks = [stack] }.WaitForServerApprove());

    UIRect FindLives()
    {
        Give(Event.Life.WithAmount(-Event.Life.amount));
        App.Click(Open().PlayButton.Button.Rect);
        App.Until(() => Top is AddEventLifeScreen { Locked: false });
        App.Advance(1);
        return ((AddEventLifeScreen)Top).Cards.First(card => card.StateType == ItemUIStateType.Offer).CurrentState!.BuyButton.Rect;
    }
}
