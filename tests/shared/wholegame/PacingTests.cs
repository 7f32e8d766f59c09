namespace Corvane.Tests;

/// <summary>Checks how many days typical players need for certain levels.</summary>
/// <remarks>The first levels take longer here than in the real game, because no tutorial helps the simulated player.</remarks>
public class PacingTests
{
    [Theory]
    [InlineData("casual", 5, 10, 10, 1.2, 3.5)]
    [InlineData("casual", 5, 10, 14, 4, 9)]
    [InlineData("eager", 9, 15, 10, 0.4, 1.5)]
    [InlineData("eager", 9, 15, 16, 3, 8)]
    public async Task PlayersReachLevelsInTheExpectedTime(string player, int visitsPerDay, int minutes, int level, double earliest, double latest)
    {
        var simulatedPlayer = await SimulatedPlayer.Start();
        double days = await simulatedPlayer.VisitUntilLevel(level, visitsPerDay, Duration.Minutes(minutes), mostDays: latest + 1);
        Assert.True(days > earliest && days < latest, $"A {player} player is level {level} on day {days:0.0}: {simulatedPlayer.Describe()}");
    }
}
