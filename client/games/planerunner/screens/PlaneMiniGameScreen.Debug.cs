using Corvane.Games;
using Corvane.Services;

namespace Corvane.Gui.Games;

// Shows developers the data of a race, and contains cheats for them and for tests.
public sealed partial class PlaneMiniGameScreen : IDebugWidget
{
    /// <summary>Whether a <see cref="RaceDebugView"/> shows the data of each race on the screen.</summary>
    public static bool showSystemInfo;

    RaceDebugView? _debugView;

    /// <summary>The points with which the console completes the race, and whether the next screen doubles them.</summary>
    int _debugScore = 5;
    bool _debugDoubleScore = true;

    public bool DebugEnabled => Object.IsLive && _game != null;

    public string DescribeRace() => _game == null ? "" : RaceDebugView.Describe(_game);

    /// <summary>Ends the race as won, with the given number of points.</summary>
    public void CompleteLevel(int score)
    {
        Game.Pause();
        Game.RaceData.score = Math.Max(0, score);
        OnLineEnd().Forget();
    }

    public void StartBooster(int index) => StartBooster(Game.Boosters.ElementAt(index), isEndless: true);

    public void DebugGUI(DebugGui gui)
    {
        gui.Text(DescribeRace());
        using (gui.Row())
        {
            using (gui.Width(50))
                gui.Number("Score", ref _debugScore);
            gui.Toggle("Double score", ref _debugDoubleScore);
            gui.Text($"Last won: {Game.RaceData.lastWon}");
        }
        // A race can't be completed during the hint before it, behind a popup and after its end.
        bool canComplete = _phase is Phase.WaitsForPress or Phase.Flies or Phase.Tutorial;
        if (gui.Button("Complete level") && canComplete)
        {
            DebugView.Collapse();
            Game.RaceData.lastWon = _debugDoubleScore;
            CompleteLevel(_debugScore);
        }
        gui.Text("Boosters");
        foreach (var booster in Game.Boosters)
            // The first click starts an endless booster. The next one restarts it, and lets it end as usual.
            if (gui.Button($"{booster.Data.Booster}"))
                StartBooster(booster, isEndless: booster.Passed);
    }

    void StartBooster(BoosterCellBehaviour booster, bool isEndless)
    {
        booster.IsEndless = isEndless;
        booster.Collide(Game.RaceData);
        _hud.UpdateCounters(Game, booster);
    }

    /// <summary>Called in each frame, because developers can turn the view on and off during the race.</summary>
    void UpdateDebugView(AirPlaneMiniGame game)
    {
        if (showSystemInfo)
            (_debugView ??= Object.AddChild(new RaceDebugView())).Show(game);
        _debugView?.Object.Active = showSystemInfo;
    }
}
