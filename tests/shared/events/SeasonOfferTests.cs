using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the two offers of the golden pass: the pass alone, and a pack that also contains other items.</summary>
public class SeasonOfferTests
{
    static readonly PromoData PassOffer = SeasonRun.Data.simpleOffer!;

    [Fact]
    public async Task OwnersOfTheGoldenPassAreOfferedNoOther()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        await player.StartPromotion(PassOffer);
        Assert.False(IsHidden());
        Assert.DoesNotContain("HaveItem", await GetReasonsAgainstPack(player));
        await player.Give(SeasonRun.GoldenPass);
        Assert.True(IsHidden());
        Assert.Contains("HaveItem", await GetReasonsAgainstPack(player));

        player.MoveTo(season.Progress.endTime);
        // The running offer ends together with the season.
        await player.RunOnServer(new SeasonPass.CompleteProgress { getAwards = true });
        await season.Start();
        Assert.DoesNotContain("HaveItem", await GetReasonsAgainstPack(player));

        bool IsHidden() => player.Ask(() => Promotions.InstanceReadonly.progress[PassOffer]!.Hidden);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(2, true)]
    public async Task PackWithAGoldenPassIsNotOfferedInTheLastDaysOfASeason(int daysLeft, bool isTooLate)
    {
        var season = await SeasonRun.Begin();
        season.Player.MoveTo(season.Progress.endTime - Duration.Days(daysLeft));
        string reasons = await GetReasonsAgainstPack(season.Player);
        Assert.Equal(isTooLate, reasons.Contains("Date", StringComparison.Ordinal));
    }

    /// <summary>Returns the server's reasons for not offering the pack.</summary>
    /// <returns>
    /// The names of the conditions that the player doesn't meet. There is always one, because the player has never paid. "HaveItem" means that the player has
    /// the golden pass, and "Date" that the season ends too soon.
    /// </returns>
    static async Task<string> GetReasonsAgainstPack(GamePlayer player) =>
        (await player.Refused(new Promotions.StartPromo { data = SeasonRun.Data.starterPack })).Message;
}
