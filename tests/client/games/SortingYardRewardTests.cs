using Corvane.Gui.Games;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the rewards for rounds in the sorting yard, and the daily ones, which are shown as a tower.</summary>
public sealed class SortingYardRewardTests : SortingYardTests
{
    static ItemStack Ruby => ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby!, 1);

    [Fact]
    public void EachDailyWinRaisesTheTowerAndGivesItsRewards()
    {
        for (int wins = 1; wins <= 9; wins++)
        {
            PlayRound();
            // Each win gives a reward. The third also unlocks daily rewards, and gives the first of them and a welcome reward. Wins 4, 6 and 8 give the next.
            int rewards = wins switch { 3 => 3, 4 or 6 or 8 => 2, _ => 1 };
            Assert.Equal(rewards, CollectRewards());
            Assert.Equal(wins < 3 ? 0 : Math.Min(wins, 8), Start.DailyView.Count);
        }
        Assert.Equal(3, Inventory.InstanceReadonly.Count(Ruby));
        // Waits until the last ruby has reached its counter.
        App.Until(() => FakeInventory.Item(Ruby) == 3);

        LeaveYard();
        Game.GoTo(GameTime.time + Duration.Days(1));
        Assert.True(BlastStartScreen.HasNewDaily);
        EnterYard();
        Assert.Equal(0, Start.DailyView.Count);
        Assert.False(BlastDailyView.AllDailyRewardsClaimed);
    }

    /// <summary>The third round unlocks the daily rewards, even if the player loses it. The two wins before it count.</summary>
    [Fact]
    public void DailyRewardsUnlockedByALostRoundIncludeEarlierWins()
    {
        for (int wins = 1; wins <= 2; wins++)
        {
            PlayRound();
            CollectRewards();
        }
        GiveEnergy(1);
        BeginRound();
        LeaveRound();
        Assert.Equal(2, CollectRewards());
        Assert.Equal(2, Start.DailyView.Count);
        Assert.Equal(1, Blast.InstanceReadonly.dailyClaimed);
    }

    /// <summary>The player wins before midnight, but collects the rewards after it, when the series of daily rewards has started again.</summary>
    [Fact]
    public void RewardsWonBeforeMidnightAreStillGiven()
    {
        for (int wins = 1; wins <= 3; wins++)
        {
            PlayRound();
            CollectRewards();
        }
        PlayRound();
        App.Until(() => Top is AwardsScreen { Locked: false });
        Game.GoTo(BlastDailyView.Tomorrow + Duration.Minutes(1));
        Assert.Equal(2, CollectRewards());
        Assert.Equal(0, Start.DailyView.Count);
    }

    /// <summary>The truck has room for four large crates. If a round can give more kinds of rewards, their crates are smaller.</summary>
    [Fact]
    public void EachPossibleRewardHasItsCrate()
    {
        var chest = (MixedChest)BlastData.Instance.GetRewardChest()!;
        chest.fixedRewards = [.. GameData.All<ItemData>().Take(6).Select(item => ItemStack.Item(item, 1))];
        LeaveYard();
        EnterYard();
        App.Click(Start.RewardsButton.Rect);
        var truck = Start.Object.GetBelow<GoalTruck>()!;
        RectF[] crates = [.. truck.Crates.Select(crate => crate.Rect.In(truck.Rect))];
        int kinds = chest.PossibleReward.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId).Count();
        Assert.Equal(kinds, crates.Length);
        Assert.All(crates, crate => Assert.DoesNotContain(crates, other => other != crate && other.Overlaps(crate)));
    }

    [Fact]
    public void NewRewardsAreMarkedUntilThePlayerHasSeenThem()
    {
        App.Advance(1);
        Assert.True(HasMark());
        App.Click(Start.RewardsButton.Rect);
        Assert.False(HasMark());
        LeaveYard();
        EnterYard();
        App.Advance(1);
        Assert.False(HasMark());

        static bool HasMark() => Start.Object.GetBelow<NotifyMark>() != null;
    }

    [Fact]
    public void StartWindowStaysOpenWhenTheTruckIsClicked()
    {
        App.Advance(1);
        // Clicks the truck's left edge, beside its crates. This must not count as a click outside the window.
        App.Click(Start.Object.GetBelow<GoalTruck>()!.Rect.ScreenAt(.04f, .5f));
        App.Advance(1);
        Assert.IsType<BlastStartScreen>(Top);
    }

    /// <summary>Wins a round, and pays for it with new energy.</summary>
    void PlayRound()
    {
        GiveEnergy(1);
        BeginRound();
        FinishRound();
    }
}
