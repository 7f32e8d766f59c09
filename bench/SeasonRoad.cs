using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures how long the rewards tab of a season with 60 stages takes to refresh after a change. The limit is 5 ms.</summary>
/// <remarks>
/// The setup also prints how long the window takes to open, with the game's own season, which is shorter. The limit is 300 ms the first time and
/// 100 ms later. Developers compare the results with these limits.
/// </remarks>
[ShortRunJob, MemoryDiagnoser]
public class SeasonRoad
{
    const int Stages = 60, Openings = 4;

    RunningGame _game = null!;
    SeasonPassScreen _screen = null!;
    int _refreshes;

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    TestApp App => _game.App;

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: false);
        App.Await(new Begin().WaitForServerApprove());
        App.Advance(2);
        for (int opening = 1; opening <= Openings; opening++)
        {
            _screen = MeasureOpening();
            App.Advance(1);
            // The window stays open after the last time, for the benchmark.
            if (opening < Openings)
                App.Await(ScreenController.Instance.CloseAllScreens());
        }
        ExtendSeason();
        _screen.ChooseTab(_screen.RewardsTab);
        App.Advance(1);
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [Benchmark]
    public void RefreshRewards()
    {
        Season.lastCompletedStage = _refreshes++ % Stages;
        _screen.RewardsTab.SetView(Season, null, isTabUpdate: true);
        _screen.RewardsTab.Rect.LayoutNow();
    }

    /// <summary>Opens the window, and prints the time until the player sees it.</summary>
    SeasonPassScreen MeasureOpening()
    {
        long start = Stopwatch.GetTimestamp();
        var opening = ScreenController.Screen<SeasonPassScreen>().Show(new SeasonPassScreen.ScreenData(false, Season.lastCompletedStage));
        App.Until(() => ScreenController.Instance.Peek() is SeasonPassScreen { opened: true });
        Console.WriteLine($"// The window is there after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        App.Await(opening);
        return opening.Result;
    }

    /// <summary>Repeats the awards of the season until it has enough stages.</summary>
    static void ExtendSeason()
    {
        var awards = Season.data.awardsData;
        awards.awards = [.. Enumerable.Range(0, Stages).Select(stage => awards.awards[stage % awards.awards.Length])];
    }

    /// <summary>Begins a season with a player who has reached level 20.</summary>
    sealed class Begin : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet)
        {
            wallet.level = 20;
            SeasonPass.Instance.progress = new(GameData.All<SeasonPassData>().First());
        }
    }
}
