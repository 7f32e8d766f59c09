/*
 * Checks how the bot's command line becomes a configuration, with null for arguments that are
 * refused, and how its charts summarize several runs.
 */
using Source.Bot;

namespace Corvane.Tests;

public class CommandLineTests
{
    [Theory]
    [InlineData("90 out", "20 False 600 5400 43200")]
    [InlineData("90 out --runs 3 --logs on --idle-break 0 --small-break 1 --large-break 2", "3 True 0 60 120")]
    [InlineData("90", null)]
    [InlineData("0 out", null)]
    [InlineData("90 out --runs", null)]
    [InlineData("90 out --runs 0 --logs on", null)]
    [InlineData("90 out --logs 1", null)]
    [InlineData("90 out --breaks 1", null)]
    public void BotIsConfiguredByItsArguments(string arguments, string? expected)
    {
        var options = BotOptions.Read(arguments.Split(' '));
        var config = options?.CreateConfig();
        // Breaks are given in minutes but compared in seconds, so "--large-break 2" yields 120.
        Assert.Equal(expected,
            config == null ? null : $"{options!.Runs} {config.logsEnabled} {config.idleBreak.value} {config.smallBreak.value} {config.largeBreak.value}");
    }

    /// <summary>
    /// Quartiles lie at fractions of the sorted values 1 to 4: the first is at position 0.25 * 3 =
    /// 0.75, hence 1.75.
    /// </summary>
    [Fact]
    public void QuartilesAreInterpolatedBetweenRuns() => Assert.Equal([1, 1.75f, 2.5f, 3.25f, 4], Charts.GetSpread([4, 1, 3, 2]));
}
