using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks when players get diamonds instead of an award of the season.</summary>
public class SeasonAwardTests
{
    static readonly SeasonPassAwardData.AwardPack[] Stages = SeasonRun.Stages;

    /// <summary>The index of the stage whose award is bricks.</summary>
    static readonly int BrickStage = Array.FindIndex(Stages, stage => stage.award.award.item?.name == "brick");

    [Fact]
    public async Task SeasonAwardThatThePlayerOwnsIsReplacedByDiamonds()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        await season.GivePoints(SeasonRun.AllPoints);
        int lastStage = Stages.Length - 1;
        var skin = Stages[lastStage].award;
        await player.Give(skin.award);
        int cash = player.Inventory.cash;

        await player.Play(SeasonRun.TakeAward(lastStage));

        Assert.Equal(cash + skin.cashCompensation, player.Inventory.cash);
        Assert.Equal([(lastStage, false)], season.Progress.compensatedAwards);
        Assert.Equal(1, player.Inventory.Count(skin.award));
    }

    /// <summary>Ships bring bricks, but the player's level is too low for the port.</summary>
    [Fact]
    public async Task SeasonAwardThatThePlayerCannotUseYetIsReplacedByDiamonds()
    {
        var season = await SeasonRun.Begin();
        await season.GivePoints(SeasonRun.AllPoints);
        await season.Player.Play(new TestRequests.SetLevel { level = 1 });
        await season.Player.Exchange(SeasonRun.TakeAward(BrickStage), price: [], [ItemStack.Cash(Stages[BrickStage].award.cashCompensation)]);
    }

    /// <summary>Ships bring bricks earlier than planes do. The season must offer its award of bricks as soon as ships bring them.</summary>
    [Fact]
    public async Task BrickAwardIsAvailableOnceShipsBringBricks()
    {
        var season = await SeasonRun.Begin();
        Assert.True(season.Player.Ask(() => SeasonPass.InstanceReadonly.progress!.IsAwardAvailable(BrickStage, isGolden: false)));
    }
}
