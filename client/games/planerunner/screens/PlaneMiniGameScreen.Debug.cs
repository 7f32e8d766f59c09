using Corvane.Games;
using Corvane.Services;

namespace Corvane.Gui.Games;

// Shows the data of the race to developers, and offers cheats.
public sealed partial class PlaneMiniGameScreen : IDebugWidget
{
    /// <summary>Whether developers see the data of the race, and where each section of the track begins.</summary>
    public static bool showSystemInfo;

    int _debugScore = 5;
    RaceDebugView? _debugView;
    bool _debugDoubleScore = true;

    public bool DebugEnabled => Object.IsLive && _game != null;

    public void DebugGUI(DebugGui gui)
    {
        if (_game is not { } game)
            return;
        gui.Text(DescribeRace());
        using (gui.Row())
        {
            using (gui.Width(50))
                gui.Number("Score", ref _debugScore);
            gui.Toggle("Double score", ref _debugDoubleScore);
            gui.Text($"Last won: {game.RaceData.lastWon}");
        }
        if (gui.Button("Complete level") && _phase is Phase.WaitsForPress or Phase.Flies or Phase.Tutorial)
        {
            DebugView.Collapse();
            game.RaceData.lastWon = _debugDoubleScore;
            CompleteLevel(_debugScore);
        }
        gui.Text("Boosters");
        foreach (var booster in game.Boosters)
            if (gui.Button($"{booster.Data.Booster}"))
                StartBooster(booster, isEndless: !game.RaceData.boosters.Contains(booster) || booster.Passed);
    }

    /// <summary>Returns the speed, the remaining distance and the track of the race as text. Empty if no race is running.</summary>
    public string DescribeRace() => _game is not { } game ? "" : $"""
        Speed gain: {game.SpeedGain:0.00}, game speed: {game.SpeedGain * AirPlaneMiniGame.Speed:0}
        Remaining distance: {game.RemainingDistance:0}
        Sector: {game.LevelFetcher.CurrentSector?.sectorConfigName} {game.LevelFetcher.CurrentSector?.sectorFileId}
        Seed: {game.Race.Seed}, stage: {game.Race.PlayerStage}, level index: {game.LevelFetcher.CurrentLevelIndex}
        """;

    /// <summary>Ends the race as won, with the given number of points.</summary>
    public void CompleteLevel(int score)
    {
        _game!.Pause();
        _game.RaceData.score = Math.Max(0, score);
        OnLineEnd().Forget();
    }

    /// <summary>Shows or hides the speed, the track and other data of the race for developers, depending on <see cref="showSystemInfo"/>.</summary>
    void ShowReadout(AirPlaneMiniGame game)
    {
        if (showSystemInfo)
            (_debugView ??= Object.AddChild(new RaceDebugView())).Show(game, DescribeRace());
        _debugView?.Object.Active = showSystemInfo;
    }

    /// <summary>Starts a booster that never ends.</summary>
    public void StartBooster(int index) => StartBooster(_game!.Boosters.ElementAt(index), isEndless: true);

    void StartBooster(BoosterCellBehaviour booster, bool isEndless)
    {
        booster.IsEndless = isEndless;
        booster.Collide(_game!.RaceData);
        _hud.UpdateCounters(_game, booster);
    }
}
