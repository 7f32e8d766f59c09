using Corvane.Modules;
using static Corvane.Tests.RaceSteps;

namespace Corvane.Tests;

/// <summary>Checks the awards of a race whose stages repeat in rounds.</summary>
/// <remarks>Changes the settings of the race, which all tests share.</remarks>
[Collection(nameof(NotParallel))]
public sealed class RaceAwardTests : RaceTestBase
{
    /// <summary>The awards are calculated when the race starts. This stored race has none, because it started in an older build.</summary>
    [Fact]
    public async Task RunningRaceWithoutStoredAwardsStillGivesThem()
    {
        TestEvents.Race.awardData.useChain = true;
        try
        {
            var player = await CreatePlayer();
            await player.StartPromotion(TestEvents.Race);
            await player.Play(new Promotions.StartMinigame { data = TestEvents.Race });
            player = await GamePlayer.Create(StoredProfile.Edit(
                player.Stored, promotions => promotions["progress"][0].AsBsonDocument.Remove("CalculatedAwards"), nameof(Promotions)));
            player.MoveTo(player.Ask(() => Progress.StartTime) + Duration.Days(1));

            // The score is enough for the first stage, but not for the second one.
            int score = TestEvents.Race.awardData.personalAwards.Sum(stage => stage.scorePeriod) - 1;
            var game = new Promotions.CompleteMinigame { data = TestEvents.Race, score = score, result = Promotions.CompleteMinigame.Result.Win };
            await player.RunOnServer(game);
            Assert.Equal([TestEvents.Planks], game.GetResult().Awards!);
        }
        finally
        {
            TestEvents.Race.awardData.useChain = false;
        }
    }
}
