using Corvane.Games;
using Corvane.Services;

namespace Corvane.Gui.Games;

// What developers see of a race, and what they can do to it.
public sealed partial class PlaneMiniGameScreen : IDebugWidget
{
    /// <summary>With this time on its clock, a booster never ends; with the other one it ends at once.</summary>
    const float Endless = -9999, Over = 9999;

    /// <summary>Figures and borders of the track lie over each race.</summary>
    public static bool showSystemInfo;

    int _debugScore = 5;
    RaceReadout? _readout;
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
        if (gui.Button("Complete level") && _phase is Phase.Waits or Phase.Flies)
        {
            DebugView.Collapse();
            game.RaceData.lastWon = _debugDoubleScore;
            CompleteLevel(_debugScore);
        }
        gui.Text("Boosters");
        foreach (var booster in game.Boosters)
            if (gui.Button($"{booster.Data.Booster}"))
                StartBooster(booster, game.RaceData.boosters.Contains(booster) && !booster.Passed ? Over : Endless);
    }

    /// <summary>How fast the plane is, how far, and through what. Empty while there is no race.</summary>
    public string DescribeRace() => _game is not { } game ? "" : $"""
        Speed gain: {game.SpeedGain:0.00}, game speed: {game.SpeedGain * AirPlaneMiniGame.Speed:0}
        Remaining distance: {game.RemainingDistance:0}
        Sector: {game.LevelFetcher.CurrentSector?.sectorConfigName} {game.LevelFetcher.CurrentSector?.sectorFileId}
        Seed: {game.Race.Seed}, stage: {game.Race.PlayerStage}, level index: {game.LevelFetcher.CurrentLevelIndex}
        """;

    /// <summary>As if the plane had come home with that many flags.</summary>
    public void CompleteLevel(int score)
    {
        _game!.Pause();
        _game.RaceData.score = Math.Max(0, score);
        OnLineEnd().Forget();
    }

    /// <summary>Over the river, if somebody wants to see it there.</summary>
    void ShowReadout(AirPlaneMiniGame game)
    {
        if (showSystemInfo)
            (_readout ??= Object.AddChild(new RaceReadout())).Show(game, DescribeRace());
        _readout?.Object.Active = showSystemInfo;
    }

    /// <param name="index">Among the boosters of the race.</param>
    public void StartBooster(int index) => StartBooster(_game!.Boosters.ElementAt(index), Endless);

    void StartBooster(BoosterCellBehaviour booster, float time)
    {
        booster.Collide(_game!.RaceData, time);
        UpdateCounters(booster);
    }
}
