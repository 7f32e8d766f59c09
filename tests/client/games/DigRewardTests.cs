using Corvane.Gui.Events;
using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Tests the main reward of an event with digging, which costs three keys. After receiving it, the player can go on to the next field.</summary>
public sealed class DigRewardTests : DigEventTests
{
    [Fact]
    public void ThreeKeysGiveTheMainRewardAndUnlockTheNextField()
    {
        DigUpMainReward();
        WaitFor<GoldDiggerMainScreen>();
        App.Click(Screen.NextFieldButton.Rect);
        App.Until(() => !Progress.finishedField);
        App.Advance(1);
        Assert.Equal(0, Progress.openedCellsThisField);
        Assert.False(Screen.NextFieldButton.Object.Active);
        Assert.Equal(Progress.AllRewardsCount, Screen.Field.ClosedTiles.Count());

        // A second click on the same tile doesn't dig again.
        var tile = Screen.Field.FindClosedTile()!;
        Dig();
        App.Click(tile.Rect);
        App.Advance(1);
        Assert.Equal(1, Progress.openedCellsThisField);
    }

    /// <summary>The player finds the last key and presses Escape before the game has shown the main reward.</summary>
    [Fact]
    public void MainRewardIsShownBeforeThePlayerCanLeave()
    {
        SetShovels(ManyShovels);
        OpenField();
        BeginToDig();
        while (!Progress.finishedField)
        {
            App.Advance(3);
            BeginToDig();
        }
        App.Press(Key.Escape);
        CollectAward();
        WaitFor<GoldDiggerMainScreen>();
        Assert.True(Screen.NextFieldButton.Object.Active);
        LeaveField();
    }

    /// <summary>If the event's <c>AutoCollect</c> is off, the player chooses the main reward. Otherwise the game takes the first one automatically.</summary>
    [Fact]
    public void PlayerChoosesTheMainRewardWithoutAutoCollect()
    {
        Event.Data.mainReward.AutoCollect = false;
        SetShovels(ManyShovels);
        OpenField();
        while (Top is GoldDiggerMainScreen)
            Dig();
        App.Click(WaitFor<MainRewardScreen>().MainRewards.ElementAt(1).BuyButton.Rect);
        CollectAward();
        WaitFor<GoldDiggerMainScreen>();
        Assert.True(Progress.finishedField);
        Assert.True(Screen.NextFieldButton.Object.Active);
    }

    /// <summary>The player buys the main reward in the shop, with keys that are left from earlier fields, instead of digging for it.</summary>
    [Fact]
    public void MainRewardFromTheShopUnlocksTheNextField()
    {
        GiveKeys();
        OpenField();
        App.Click(Screen.ShopButton.Rect);
        App.Click(WaitFor<GoldDiggerShopScreen>().Object.GetBelow<EventMainRewardView>()!.BuyButton.Rect);
        CollectAward();
        WaitFor<GoldDiggerMainScreen>();
        Assert.True(Screen.NextFieldButton.Object.Active);
    }
}
