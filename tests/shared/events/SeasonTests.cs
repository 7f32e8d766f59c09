using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Follows players through a season: its stages, the golden pass and the end.</summary>
public class SeasonTests
{
    static readonly SeasonPassAwardData.AwardPack[] Stages = SeasonRun.Stages;

    [Fact]
    public async Task PointsCompleteStagesWhoseAwardsCanBeTakenOnce()
    {
        var season = await SeasonRun.Prepare();
        var player = season.Player;
        await player.Refused(SeasonRun.TakeAward(0), "SeasonPass is not active");
        await season.Start();
        Assert.Equal(0, season.Progress.lastCompletedStage);
        await player.Refused(new SeasonPass.Start { item = SeasonRun.Data }, "SeasonPass already started");
        await player.Refused(SeasonRun.TakeAward(1), "Not enough points for award");
        await player.Refused(SeasonRun.TakeAward(-1), "Not enough points for award");

        // Points that are given together can complete several stages.
        await season.GivePoints(Stages[1].points + Stages[2].points + 7);
        Assert.Equal(2, season.Progress.lastCompletedStage);
        Assert.Equal(7, season.Points);

        var award = Stages[2].award.award;
        int before = player.Inventory.Count(award);
        await player.Play(SeasonRun.TakeAward(2));
        Assert.Equal(before + award.amount, player.Inventory.Count(award));
        await player.Refused(SeasonRun.TakeAward(2), "Award already taken");
        await player.Refused(SeasonRun.TakeAward(2, isGolden: true), "Golden pass not exists");
    }

    /// <summary>The perks of the golden pass apply immediately. Its other awards can be collected.</summary>
    [Fact]
    public async Task GoldenPassGivesASecondAwardForEachCompletedStage()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        await season.GivePoints(Stages[1].points + Stages[2].points);
        await player.Play(SeasonRun.TakeAward(2));

        await player.Give(SeasonRun.GoldenPass);

        Assert.Equal(1, player.Server<Perks>().GetState(PerkType.StorageLimit)!.level);
        Assert.True(player.Ask(() => SeasonPass.InstanceReadonly.progress!.IsPerkReceived(PerkType.StorageLimit)));
        // The golden award of the second stage is this perk.
        await player.Refused(SeasonRun.TakeAward(1, isGolden: true), "Attempt to get perk manually");
        Assert.Equal([(0, false), (0, true), (1, false), (2, true)], GetAvailableAwards());
        foreach (int stage in (int[])[0, 2])
            await player.Exchange(SeasonRun.TakeAward(stage, isGolden: true), price: [], [Stages[stage].goldenAward.award.award]);
        Assert.Equal([(0, false), (1, false)], GetAvailableAwards());

        // One of the later stages improves the first perk.
        await season.GivePoints(SeasonRun.AllPoints);
        Assert.Equal(2, player.Server<Perks>().GetState(PerkType.StorageLimit)!.level);

        (int stage, bool isGolden)[] GetAvailableAwards() =>
            player.Ask(() => SeasonPass.InstanceReadonly.progress!.GetAvailableAwards().Select(award => (award.index, award.isGolden)).ToArray());
    }

    [Fact]
    public async Task PointsAccumulateAfterTheLastStage()
    {
        var season = await SeasonRun.Begin();
        await season.GivePoints(SeasonRun.AllPoints + 60);
        await season.GivePoints(40);
        Assert.Equal(Stages.Length - 1, season.Progress.lastCompletedStage);
        Assert.Equal(100, season.Points);
    }

    /// <summary>Players who have completed more than the free first stage can still buy the golden pass after the season's end, with its awards.</summary>
    /// <param name="stage">The index of the last stage that the player completes. 0 is the free first stage.</param>
    /// <param name="hasGoldenPass">Whether the player already has the golden pass.</param>
    /// <param name="canStillBuyIt">Whether the player can still buy the golden pass after the season's end.</param>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(3, false, true)]
    [InlineData(3, true, false)]
    public async Task SeasonEndGivesAllEarnedAwardsOnce(int stage, bool hasGoldenPass, bool canStillBuyIt)
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        var completedStages = Stages[..(stage + 1)];
        int awards = completedStages.Sum(pack => pack.award.award.amount);
        int goldenAwards = completedStages.Where(pack => !pack.goldenAward.isPerk).Sum(pack => pack.goldenAward.award.award.amount);
        await season.GivePoints(completedStages.Sum(pack => pack.points));
        if (hasGoldenPass)
            await player.Give(SeasonRun.GoldenPass);
        await player.Refused(new SeasonPass.CompleteProgress(), "SeasonPass can't be finished");
        await player.Refused(new SeasonPass.GetFinalAwards(), "Can't get final awards");

        player.MoveTo(season.Progress.endTime);
        var given = await player.PlayForRewards(new SeasonPass.CompleteProgress { getAwards = true });
        Assert.Equal(hasGoldenPass ? awards + goldenAwards : awards, given.Sum(award => award.amount));
        Assert.Equal(canStillBuyIt, player.Server<SeasonPass>().IsActive);
        if (canStillBuyIt)
        {
            await player.Give(SeasonRun.GoldenPass);
            given = await player.PlayForRewards(new SeasonPass.GetFinalAwards());
            Assert.Equal(goldenAwards, given.Sum(award => award.amount));
        }

        AssertNothingIsLeft(season);
        // In the next season, only the free stage is complete at first.
        await season.Start();
        Assert.Equal(0, season.Progress.lastCompletedStage);
    }

    /// <summary>A player may buy the golden pass a second time because the store is slow to confirm the first purchase.</summary>
    [Fact]
    public async Task SecondGoldenPassCountsForTheNextSeason()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        await player.Give(SeasonRun.GoldenPass);
        await player.Give(SeasonRun.GoldenPass);
        Assert.Equal(2, player.Inventory.Count(SeasonRun.GoldenPass));
        await StartNext();
        Assert.Equal(1, player.Inventory.Count(SeasonRun.GoldenPass));
        await StartNext();
        Assert.False(player.Ask(() => SeasonPass.InstanceReadonly.progress!.HasGoldenPass));

        async Task StartNext()
        {
            player.MoveTo(season.Progress.endTime);
            await player.RunOnServer(new SeasonPass.CompleteProgress { getAwards = true });
            await season.Start();
        }
    }

    /// <summary>Checks that the season has ended, together with its perks and quests, and that the player has no items of it any more.</summary>
    static void AssertNothingIsLeft(SeasonRun season)
    {
        var player = season.Player;
        Assert.False(player.Server<SeasonPass>().IsActive);
        Assert.Empty(player.Server<Perks>().active);
        Assert.Equal(0, player.Inventory.Count(SeasonRun.GoldenPass));
        Assert.Equal(0, season.Points);
        Assert.DoesNotContain(player.Server<Quests>().progress.Values, quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData);
    }
}
