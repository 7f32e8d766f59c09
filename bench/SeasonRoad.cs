using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures how long the rewards tab of a season with 60 stages takes to refresh after a change. The limit is 5 ms.</summary>
/// <remarks>The setup also prints how long the window takes to open. The limit is 300 ms the first time and 100 ms later.</remarks>
[ShortRunJob, MemoryDiagnoser]
public class SeasonRoad
{
    const int Lamps = 60;

    RunningGame _game = null!;
    SeasonPassScreen _screen = null!;
    int _taken;

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    TestApp App => _game.App;

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: false);
        App.Await(new Begin().WaitForServerApprove());
        App.Advance(2);
        for (int i = 0; i < 4; i++)
        {
            long start = Stopwatch.GetTimestamp();
            var opening = ScreenController.Screen<SeasonPassScreen>().Show(new SeasonPassScreen.ScreenData(false, Season.lastCompletedStage));
            App.Until(() => ScreenController.Instance.Peek() is SeasonPassScreen { opened: true });
            Console.WriteLine($"// The window is there after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
            App.Await(opening);
            _screen = opening.Result;
            App.Advance(1);
            if (i < 3)
                App.Await(ScreenController.Instance.CloseAllScreens());
        }
        var awards = Season.data.awardsData;
        awards.awards = [.. Enumerable.Range(0, Lamps).Select(stage => awards.awards[stage % awards.awards.Length])];
        _screen.ChooseTab(_screen.RewardsTab);
        App.Advance(1);
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [Benchmark]
    public void RefreshRewards()
    {
        Season.lastCompletedStage = _taken++ % Lamps;
        _screen.RewardsTab.SetView(Season, null, isTabUpdate: true);
        _screen.RewardsTab.Rect.LayoutNow();
    }

    sealed class Begin : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet)
        {
            wallet.level = 20;
            SeasonPass.Instance.progress = new(GameData.All<SeasonPassData>().First());
        }
    }
}
