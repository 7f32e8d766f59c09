using Corvane.Events;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Lets developers start any level of the river race while its event is running.</summary>
public sealed class PlaneMiniGameCheats() : BaseCheatWidget("Plane minigame cheats", weight: 15)
{
    /// <summary>The limit of the random values in the list of levels. The seed varies the track, and the stage decides which levels are skipped.</summary>
    const int RandomLimit = 999;

    bool _planeMiniGameToggle;
    int _miniGameLevel, _miniGameStage, _miniGameSeed = 1;

    static PlaneEventPromoBehaviour? Event => PromoSystem.ActiveGameEvents.OfType<PlaneEventPromoBehaviour>().FirstOrDefault();

    /// <summary>Starts a race. If the player can't pay for it, gives what it costs.</summary>
    /// <param name="miniGameLevel">The first level to try, from 0. Those that aren't meant for players at <paramref name="miniGameStage"/> are skipped.</param>
    public static async Task StartLevel(int miniGameSeed, int miniGameLevel, int miniGameStage)
    {
        if (Event is not { } promo)
        {
            Log.Info("No active events");
            return;
        }
        if (!Inventory.InstanceReadonly.Enough(promo.Data.eventCurrencyCost))
            await new Cheat.Award { values = [promo.Data.eventCurrencyCost] };
        // Without this request, the server would refuse the result of the race.
        await new Promotions.StartMinigame { data = promo.Data };
        var race = new Promotions.StartMinigameResponse { Seed = miniGameSeed, CurrentLevelIndex = miniGameLevel, PlayerStage = miniGameStage };
        await ScreenController.Screen<PlaneMiniGameScreen>().Show(new PlaneMiniGameScreen.StartRaceData(race, promo));
    }

    protected override void OnDraw(DebugGui gui)
    {
        if (Event == null)
        {
            gui.Text("No active events");
            return;
        }
        using (gui.Row())
        {
            gui.Text("Level:");
            _miniGameLevel = gui.IntField(_miniGameLevel, FieldWidth);
            gui.Text("Stage:");
            _miniGameStage = gui.IntField(_miniGameStage, FieldWidth);
            gui.Text("Seed:");
            _miniGameSeed = Math.Max(1, gui.IntField(_miniGameSeed, FieldWidth));
            if (CheatButton(gui, "Play"))
                Play(_miniGameSeed, _miniGameLevel, _miniGameStage);
        }
        gui.Toggle("Show system info", ref PlaneMiniGameScreen.showSystemInfo);
        gui.Toggle("Choose Plane level", ref _planeMiniGameToggle);
        if (!_planeMiniGameToggle)
            return;
        foreach (var (index, level) in PlaneMiniGameConfig.Instance.chainLevelGenerator.levels.Index())
            if (CheatButton(gui, $"{index}: {level.levelConfig.name}"))
                Play(seed: Random.Shared.Next(1, RandomLimit), level: index, stage: Random.Shared.Next(1, RandomLimit));
    }

    static void Play(int seed, int level, int stage)
    {
        StartLevel(seed, level, stage).Forget();
        DebugView.Collapse();
    }
}
