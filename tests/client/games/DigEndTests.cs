using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests in which an event with digging ends. It starts the event for a player with some shovels, diamonds and coins.</summary>
public abstract class DigEndTests : EventEndTests
{
    private protected DigEndTests() : base(RaceSteps.Start(frameTime: .1f))
    {
        Event = App.StartDig();
        // Enough for whatever the player does in these tests.
        var shovels = Event.Data.eventCurrencyCost.WithAmount(5);
        Give(shovels, ItemStack.Cash(50), ItemStack.Money(5000));
    }

    private protected GoldDiggerEventBehavior Event { get; }

    private protected override Timestamp End => Event.TimeRange!.Value.end;

    private protected override bool IsEndShown => Top is GoldDiggerEndScreen or MainRewardScreen;

    private protected GoldDiggerMainScreen OpenEvent()
    {
        App.Await(Event.ShowMainScreen(null));
        App.Advance(1);
        return (GoldDiggerMainScreen)Top;
    }

    private protected void Give(params ItemStack[] stacks) => App.Await(new ChangeInventory { stacks = stacks }.WaitForServerApprove());
}
