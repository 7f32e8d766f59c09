using Corvane.Games;
using Corvane.Services;

namespace Corvane.Gui.Games;

// Cheats for the current race, and the data of the race for developers.
public sealed partial class PlaneMiniGameScreen : IDebugWidget
{
    /// <summary>Whether a <see cref="RaceDebugView"/> shows developers the data of each race.</summary>
    public static bool showSystemInfo;

    RaceDebugView? _debugView;
    int _debugScore = 5;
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
        // The button does nothing during the hint before the race, behind a popup and after the finish.
        if (gui.Button("Complete level") && _phase is Phase.WaitsForPress or Phase.Flies or Phase.Tutorial)
        {
            DebugView.Collapse();
            game.RaceData.lastWon = _debugDoubleScore;
            CompleteLevel(_debugScore);
        }
        gui.Text("Boosters");
        foreach (var booster in game.Boosters)
            if (gui.Button($"{booster.Data.Booster}"))
                // If the booster is already active, it starts again, but ends as usual.
                StartBooster(booster, isEndless: booster.Passed);
    }

    /// <summary>Ends the race as won, with the given number of points.</summary>
    public void CompleteLevel(int score)
    {
        _game!.Pause();
        _game.RaceData.score = Math.Max(0, score);
        OnLineEnd().Forget();
    }

    /// <summary>Starts a booster that never ends.</summary>
    public void StartBooster(int index) => StartBooster(_game!.Boosters.ElementAt(index), isEndless: true);

    void StartBooster(BoosterCellBehaviour booster, bool isEndless)
    {
        booster.IsEndless = isEndless;
        booster.Collide(_game!.RaceData);
        _hud.UpdateCounters(_game, booster);
    }

    /// <summary>Shows or hides the data of the race, depending on <see cref="showSystemInfo"/>. Called in each frame.</summary>
    void ShowReadout(AirPlaneMiniGame game)
    {
        if (showSystemInfo)
            (_debugView ??= Object.AddChild(new RaceDebugView())).Show(game, DescribeRace());
        _debugView?.Object.Active = showSystemInfo;
    }

    /// <summary>Returns the speed, the remaining distance and the track of the race as text. Empty if no race is running.</summary>
    public string DescribeRace() => _game is not { } game ? "" : $"""
        Speed gain: {game.SpeedGain:0.00}, game speed: {game.SpeedGain * AirPlaneMiniGame.Speed:0}
        Remaining distance: {game.RemainingDistance:0}
        Sector: {game.LevelFetcher.CurrentSector?.sectorConfigName} {game.LevelFetcher.CurrentSector?.sectorFileId}
        Seed: {game.Race.Seed}, stage: {game.Race.PlayerStage}, level index: {game.LevelFetcher.CurrentLevelIndex}
        """;
}
