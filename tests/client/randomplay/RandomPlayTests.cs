using System.Globalization;
using Xunit.Abstractions;

namespace Corvane.Client.Tests;

/// <summary>Plays the whole game at random, to find faults that no other test looks for.</summary>
/// <remarks>The runs can't be repeated exactly, because parts of the game use <see cref="Random.Shared"/>. So they are skipped unless requested.</remarks>
public sealed class RandomPlayTests(ITestOutputHelper output)
{
    /// <summary>The environment variable that requests these tests. Its value is the duration of each, in minutes.</summary>
    const string Minutes = "RANDOM_PLAY_MINUTES";

    /// <param name="farm">The name of a saved farm in this folder, or null for a new player.</param>
    [RequestedTheory]
    [InlineData(null)]
    [InlineData("level21")]
    public void RandomPlayerMeetsNoFault(string? farm)
    {
        // The saved farm is from shortly before this time.
        var clock = new FrameClock(new(2026, 12, 30, 13, 0, 0, TimeSpan.Zero));
        var game = new StartedGame(prepare: clock.Begin, tutorials: true, frameTime: .05f, events: true, tales: true)
        {
            Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay)
        };
        var player = new RandomPlayer(game.App, clock);
        try
        {
            if (farm != null)
                Load(game, farm);
            player.Play(TimeSpan.FromMinutes(double.Parse(Environment.GetEnvironmentVariable(Minutes)!, CultureInfo.InvariantCulture)));
        }
        finally
        {
            output.WriteLine($"The last actions:\n{string.Join('\n', player.LastActions)}");
            // After a fault, the game can be in any state. Errors at its end would replace the fault in the report.
            game.App.ExpectErrors(game.Dispose);
        }
    }

    /// <summary>Replaces the new player's farm with a saved one.</summary>
    static void Load(StartedGame game, string farm)
    {
        string player = Connection.Current!.profile.id!;
        game.App.Until(() => Connection.Current!.RequestsCount == 0 && !ScreenController.Instance.InTransition);
        game.App.Await(Connection.Disconnect());
        game.App.Await(LocalServerControllerBinding.StopLocalServer());
        string path = Path.Combine(AppContext.BaseDirectory, "randomplay", farm + ProfileFile.Extension);
        new ProfileFile(LocalServerControllerBinding.GetProfilePath(player)).Write(new ProfileFile(path).Read()!);
        game.App.Await(Initialization.RestartGame());
    }

    sealed class RequestedTheoryAttribute : TheoryAttribute
    {
        public RequestedTheoryAttribute()
        {
            if (Environment.GetEnvironmentVariable(Minutes) == null)
                Skip = $"Plays only if {Minutes} is set.";
        }
    }
}
