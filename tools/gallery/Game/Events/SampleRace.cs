using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Gallery;

/// <summary>A sample event with a leaderboard, which is always active. Its rounds need no playing: the player wins immediately.</summary>
public sealed class SampleRaceData : TLEEventData
{
    public override Type ProgressType => typeof(SampleRaceProgress);

    /// <summary>Creates a sample race with the texts, awards and prices of another event.</summary>
    public static SampleRaceData Like(TLEEventData model) => SampleContent.CompleteSample(SampleContent.RaceId, model, new SampleRaceData
    {
        eventCurrencyCost = model.eventCurrencyCost,
        exchange = model.exchange,
        awardData = model.awardData,
        islandData = model.islandData,
        redeemData = model.redeemData,
    });
}

/// <summary>The player's progress in the sample race. The player wins every round, so nothing happens where other events continue a lost one.</summary>
public sealed class SampleRaceProgress : TLEEventPromoProgress
{
    public override int GetAdsRedeemIndex() => 0;

    public override int GetRedeemIndex() => 0;

    public override void ResetRedeemIndex()
    {
    }

    public override void SkipFail(int passedPercentage, int count)
    {
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
    }
}

/// <summary>The sample race on the client. Its screens are in <c>SampleRaceScreens.cs</c>.</summary>
public sealed class SampleRaceBehaviour(SampleRaceData data) : TLEEventPromoBehaviour(data)
{
    /// <summary>The score of the next rounds, without the bonus for winning several rounds in a row.</summary>
    public int NextScore { get; set; } = 40;

    /// <summary>The tutorial that introduces the race. None by default.</summary>
    public TutorialId Introduction { get; set; }

    public override TutorialId IntroTutorialId => Introduction;

    protected override Task StartIntroTutorial() => MiniGameTutorial.TryStartIntro<SampleRaceData, SampleRaceBehaviour>(Introduce, TutorialGroup.Plane);

    /// <summary>Wins a round. Its score appears on a screen of its own, and then on the main screen, where it is added to the player's points.</summary>
    protected override async Task<bool> PlayLevel()
    {
        var game = await new Promotions.StartMinigame { data = Data };
        var result = await new Promotions.CompleteMinigame
        {
            data = Data,
            result = Promotions.CompleteMinigame.Result.Win,
            score = NextScore,
            levelIndex = game.CurrentLevelIndex,
            canRestoreExtraLife = game.CanRestoreExtraLife,
        };
        await ScreenController.Screen<SampleRaceWinScreen>().Show(result).WaitForClose();
        await ShowScreenWithGameResult(result);
        return true;
    }

    public override Task ShowStageAward(Promotions.CompleteMinigameResponse response) =>
        ScreenController.Screen<SampleRaceAwardScreen>().Show(response).WaitForClose();

    public override AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount) => AnalyticsEvent.OpenResourceBuy([Life.WithAmount(amount)]);

    /// <summary>Makes the player click the button of the race.</summary>
    static async Task Introduce(SampleRaceData race) => await TutorialSteps.ForceClickUI(await MiniGameTutorial.GetEventButton(race));

    /// <summary>Adds other players to the leaderboard. The player must already be on it.</summary>
    /// <param name="players">The players. Their names are also their ids, so they must differ.</param>
    public async Task AddRivals(params (string Name, int Score)[] players)
    {
        var scheduler = SharedLogicCore.Instance!.ServiceLocator!.Resolve<ITLEScheduler>();
        var board = (await scheduler.GetTLELeaderboard(Progress!.Leaderboard!))!;
        foreach (var (name, score) in players)
        {
            await board.SetPlayerScore(new TLEPlayerScore { PlayerId = name, Score = score });
            await board.SetPlayerData(name, Serialization.SerializeToString(new TLEPlayerInfo { nickname = name, level = 20 }));
        }
    }
}
