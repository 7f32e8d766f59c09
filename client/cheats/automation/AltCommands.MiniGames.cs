using Cheats.Widgets;
using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Services;

namespace Cheats;

// Commands for events with mini-games, and for one of these games, the river race. In names, the race is called "plane". Each game costs a life.
public static partial class AltCommands
{
    [AltVorn("Add lives")]
    public static void AddMiniGameLives(int livesAmount) => InEvent<IEventWithCostBehaviour>(promo =>
        Send(new Cheat.Award { values = [promo.EventWithCost.EventCurrencyCost.WithAmount(livesAmount)] }, "Add lives", livesAmount));

    [AltVorn("Reset lives")]
    public static void ResetMiniGameLives() => InEvent<IEventWithCostBehaviour>(promo =>
        Send(new Cheat.Spend { values = [promo.Life] }, "Reset lives", promo.Life.amount));

    /// <summary>Adds points to the player's score in an event with a leaderboard, and shows the result on the event's screen.</summary>
    [AltVorn("Add score")]
    public static void AddMiniGameScore(int score)
    {
        if (score < 1)
            Log("Score should be positive");
        else
            InEvent<TLEEventPromoBehaviour>(promo => AddScore(promo, score).Forget());
    }

    /// <summary>Adds invented players to the leaderboards of the first event in the server's list, and collapses the developers' console.</summary>
    [AltVorn("Add players")]
    public static void AddRandomPlayersInLeaderboard(int playersCount) => Start(async () =>
    {
        var list = await new Cheat.GetTLEEvents();
        if (list.events is [var first, ..])
            await new Cheat.SetRandomPlayers { eventId = first.eventId, count = playersCount };
        else
            Log("No active events");
        DebugView.Collapse();
    });

    /// <param name="seed">The seed of the random track. The same three numbers always give the same track.</param>
    /// <param name="level">The index of the track, from 0.</param>
    /// <param name="stage">The number of award stages that the player has supposedly reached. Tracks for other stages are skipped.</param>
    [AltVorn("Start level")]
    public static void StartMiniGamePlaneLevel(int seed, int level, int stage) => PlaneMiniGameCheats.StartLevel(seed, level, stage).Forget();

    /// <summary>Ends the current river race as won, with this number of points.</summary>
    [AltVorn("Complete plane miniGame")]
    public static void CompletePlaneMiniGameLevel(int score) => GetRace().CompleteLevel(score);

    [AltVorn("Set booster")]
    public static void SetBoostersPlaneMiniGame(int boosterIndex) => GetRace().StartBooster(boosterIndex);

    /// <summary>Runs a command for the first event of this kind in <see cref="PromoSystem.ActiveGameEvents"/>. If there is none, logs that instead.</summary>
    static void InEvent<T>(Action<T> command, string otherwise = "No active events") where T : class
    {
        if (PromoSystem.ActiveGameEvents.OfType<T>().FirstOrDefault() is { } promo)
            command(promo);
        else
            Log(otherwise);
    }

    static async Task AddScore(TLEEventPromoBehaviour promo, int score)
    {
        var response = await new Cheat.AddTLEEventScore { data = promo.Data, amount = score };
        if (ScreenController.Instance.GetTopScreen<MinigamesMainScreen>() is { } screen)
            await screen.Setup(new MinigamesMainScreen.Data { promo = promo, gameResult = response });
        else
            await promo.ShowScreenWithGameResult(response);
    }

    /// <summary>Returns the screen of the current river race. Throws if no race is running, so that the calling test fails.</summary>
    static PlaneMiniGameScreen GetRace() =>
        ScreenController.Instance.GetTopScreen<PlaneMiniGameScreen>() ?? throw new InvalidOperationException("No race is running.");
}
