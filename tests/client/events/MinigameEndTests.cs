using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests in which an event with mini-games ends. The tests in this class run for each such event.</summary>
/// <typeparam name="TData">The type of the event's record. Only one record has this type.</typeparam>
public abstract class MinigameEndTests<TData> : EventEndTests where TData : TLEEventData
{
    // SetRank needs cheats.
    private protected MinigameEndTests()
        : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false })
    {
        Event = StartEvent();
        Give(ItemStack.Cash(50));
    }

    /// <summary>The cases of each test: the number of seconds by which the clock jumps past the end, and whether the player is on a leaderboard.</summary>
    public static TheoryData<int, bool> Endings => new() { { 0, true }, { 1, true }, { 1, false } };

    private protected TLEEventPromoBehaviour Event { get; }

    private protected override Timestamp End => Event.TimeRange!.Value.end;

    private protected override bool IsEndShown => Event.promoState != PromoState.Active;

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsWhileThePlayerIsOnTheFarm(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsDuringItsIntroduction(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        StartIntroduction(Event.IntroTutorialId);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsWhileItsScreenIsOpen(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        OpenEvent();
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeTheClickThatStartsAGame(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        EndEventAndCheck(secondsPastEnd, nextClick: OpenEvent().PlayButton.Button.Rect);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsAfterTheClickThatStartsAGame(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        App.Click(OpenEvent().PlayButton.Button.Rect);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerBuysALife(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        EndEventAndCheck(secondsPastEnd, nextClick: FindLifeForSale());
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsWhileABoughtLifeIsShown(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        App.Click(FindLifeForSale());
        App.Until(() => Top is SuccessBuyScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    /// <summary>Closes the event's screen if the player isn't on a leaderboard, since the event then ends only on the <see cref="MainScreen"/>.</summary>
    /// <returns>Whether it closed the screen.</returns>
    private protected override bool TryGoOn()
    {
        if (Top is not MinigamesMainScreen { Locked: false } || Event.HasLeaderboard)
            return false;
        App.Press(Key.Escape);
        return true;
    }

    /// <summary>Puts the player on a leaderboard, or checks that the player isn't on one. Each test calls this first.</summary>
    private protected void SetRank(bool hasRank)
    {
        if (hasRank)
            App.Await(new Cheat.AddTLEEventScore { data = Event.Data, amount = 60 }.WaitForServerApprove());
        Assert.Equal(hasRank, Event.HasLeaderboard);
    }

    private protected MinigamesMainScreen OpenEvent()
    {
        App.Await(Event.ShowMainScreen(Event.CreateScreenData(false)));
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Advance(.5f);
        return (MinigamesMainScreen)Top;
    }

    private protected void Give(ItemStack stack) => App.Await(new ChangeInventory { stacks = [stack] }.WaitForServerApprove());

    /// <summary>Enables the event for players of all levels, and goes to its first hour.</summary>
    TLEEventPromoBehaviour StartEvent()
    {
        var data = GameData.All<TData>().Single();
        data.enabled.settingsEnabled = true;
        data.level = 1;
        Game.GoTo(data.NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo.HasProgressData));
        return PromoSystem.GameEvents.OfType<TLEEventPromoBehaviour>().Single();
    }

    /// <summary>Takes the player's lives, and opens the shop that then sells new ones.</summary>
    /// <returns>The button that buys a life for diamonds.</returns>
    UIRect FindLifeForSale()
    {
        Give(Event.Life.WithAmount(-Event.Life.amount));
        App.Click(OpenEvent().PlayButton.Button.Rect);
        var lives = WaitFor<AddEventLifeScreen>();
        return lives.Cards.First(card => card.StateType == ItemUIStateType.Offer).CurrentState!.BuyButton.Rect;
    }
}
