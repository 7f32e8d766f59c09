using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that play an event with digging. The event has just begun: the player has the first shovels, but hasn't dug yet.</summary>
public abstract class DigEventTests : GameTests
{
    /// <summary>More shovels than the player needs to find the keys for the main reward.</summary>
    private protected const int ManyShovels = 40;

    private protected DigEventTests() : base(RaceSteps.Start(frameTime: .1f)) => App.StartDig();

    private protected static GoldDiggerEventBehavior Event => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
    private protected static GoldDiggerEventProgress Progress => Event.Progress!;
    private protected static int Shovels => Event.Life.amount;

    /// <summary>The event's main screen, with the field in which the player digs.</summary>
    private protected static GoldDiggerMainScreen Screen => (GoldDiggerMainScreen)Top;

    private protected void Give(ItemStack stack) => App.Await(new ChangeInventory { stacks = [stack] }.WaitForServerApprove());

    private protected void SetShovels(int count) => Give(Event.Data.GetEventCurrencyCost(count - Shovels));

    /// <summary>Gives the player the keys that the main reward costs.</summary>
    private protected void GiveKeys() => Give(Progress.MainRewardCost);

    private protected void OpenField()
    {
        App.Await(Event.ShowMainScreen(null));
        App.Advance(1);
    }

    private protected void LeaveField()
    {
        App.Press(Key.Escape);
        App.Until(() => Top is not GoldDiggerMainScreen);
    }

    /// <summary>Clicks a tile where the player can still dig.</summary>
    private protected void ClickClosedTile() => App.Click(Screen.Field.FindClosedTile()!.Rect);

    /// <summary>Digs at the next tile. At the end, the shovel is still digging, but the player's profile already contains what is there.</summary>
    private protected void BeginToDig()
    {
        int dug = Progress.openedCellsThisField;
        ClickClosedTile();
        App.Until(() => Progress.openedCellsThisField > dug);
    }

    /// <summary>Digs at the next tile, and waits until the shovel has finished. The rewards may still be flying to their counters.</summary>
    private protected void Dig()
    {
        BeginToDig();
        App.Advance(3);
    }

    /// <summary>Digs until the player has found the keys for the main reward, and collects it.</summary>
    private protected void DigUpMainReward()
    {
        SetShovels(ManyShovels);
        OpenField();
        while (!Progress.finishedField)
            Dig();
        CollectAward();
    }

    /// <summary>Waits until the game shows an award, such as the main reward, and collects it.</summary>
    private protected void CollectAward() => App.Click(WaitFor<AwardsScreen>().CollectButton.Rect);
}
