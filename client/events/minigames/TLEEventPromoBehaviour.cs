using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>An event of games on the player's side: lives are spent on levels, whose score earns awards on the way and, in the end, a place among others.</summary>
/// <remarks>Each game has a class of its own, which <see cref="PromoKind"/> knows.</remarks>
public abstract partial class TLEEventPromoBehaviour(TLEEventData data) : ScheduledEventPromoBehavior<TLEEventData, TLEEventPromoProgress>(data),
    IPromoLeaderboard, IEventPlayMinigame, IEventWithCostBehaviour
{
    /// <summary>Until the service of leaderboards, which had nothing to say at the end of the event, is asked again.</summary>
    static readonly Duration RetryTime = Duration.Minutes(1);

    Timestamp _nextTry;

    public new TLEEventData EventData => Data;
    public IEventWithCost EventWithCost => Data;
    public LeaderboardAwardData AwardData => Data.awardData;
    public Sprite? ScoreSprite => AwardData.scoreSprite.GetSprite();
    public virtual int Score => Progress?.Score ?? 0;

    /// <summary>Whose event it is: the awards come from them.</summary>
    public string Host => AwardData.characterData?.name ?? AwardsScreen.Neighbour;

    /// <summary>What its games are called, by their numbers.</summary>
    public virtual Lkey<int> LevelName => GlobalKeys.LevelNumber;

    public ItemStack Life => Inventory.InstanceReadonly.CountItemStack(Data.eventCurrencyCost);

    /// <summary>A game that was lost isn't played again.</summary>
    public virtual bool GoesOnAfterLoss => false;

    /// <summary>A game that was begun in time still counts: the profile keeps the run until the player has seen its end.</summary>
    public bool CanCount => promoState == PromoState.Active && HasProgressData;

    /// <summary>Nobody needs them any more once it is over.</summary>
    public bool CanAddLife => IsOpen;

    public override bool CanPlayEvent => base.CanPlayEvent && Inventory.InstanceReadonly.Enough(Data.eventCurrencyCost);

    public override bool NeedShowIconNotify => CanPlayEvent;

    public override bool NeedFinalize => Progress is { NeedSummarize: true };

    public override bool CanShowAfterFinish => Leaderboard != null;

    /// <summary>What it costs to go on after the game that was just lost.</summary>
    public FailRedeemData? CurrentRedeemData =>
        Progress is { } progress && Data.redeemData is { Length: > 0 } prices ? prices[Math.Clamp(progress.GetRedeemIndex(), 0, prices.Length - 1)] : null;

    /// <summary>Whoever has no life left can get some first. The event may end meanwhile.</summary>
    public virtual async Task<bool> PlayMinigame() =>
        (CanPlayEvent || CanAddLife && !IsAnnounceTime && await ShowNeedLifeScreen() is { HasError: false }) && IsOpen && await PlayLevel();

    public abstract AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);

    public virtual async Task<PurchaseResult?> ShowNeedLifeScreen() =>
        await ScreenController.Screen<AddEventLifeScreen>().Show(new AddEventLifeScreen.Data(this)).WaitForResult<AddEventLifeScreen, PurchaseResult?>();

    /// <summary>The game was closed in the middle of the last one: says what that has cost. The event's main screen is open.</summary>
    public virtual Task TellOfLoss() => Task.CompletedTask;

    /// <summary>The event's main screen is about to close for a game.</summary>
    public virtual Task LeaveMainScreen() => Task.CompletedTask;

    /// <summary>Shows what a completed stage gives. A chain of awards shows that by itself.</summary>
    public virtual Task ShowStageAward(Promotions.CompleteMinigameResponse response) => ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(response.Awards!, Host)).WaitForClose();

    /// <summary>Leads the player through their first game. The event's main screen is open.</summary>
    public virtual Task StartGameTutorial() => Task.CompletedTask;

    /// <summary>Says what a streak is worth, when its moment has come. The event's main screen is open.</summary>
    public virtual Task TryStartStreakTutorial() => Task.CompletedTask;

    /// <summary>The first points lead to a ranking: says what that is.</summary>
    public virtual Task StartLeaderboardTutorial(MinigamesMainScreen.Data data) => Task.CompletedTask;

    /// <summary>Says what the first stage brings, before it shows that.</summary>
    public virtual Task StartStageAwardTutorial() => Task.CompletedTask;

    /// <summary>The player comes back from a game, and sees what it has brought.</summary>
    /// <param name="response">None when the server hasn't answered.</param>
    /// <returns>Null when there is nothing to see: the event has ended, and the game was lost.</returns>
    public async Task<UIScreen?> ShowScreenWithGameResult(Promotions.CompleteMinigameResponse? response) =>
        HasNews(response) ? await ShowMainScreen(new MinigamesMainScreen.Data { promo = this, autoshow = true, gameResult = response }) : null;

    /// <summary>The event runs or has a ranking, or a game that was begun in time has brought something after its end.</summary>
    public bool HasNews(Promotions.CompleteMinigameResponse? response) => IsActivePromo || CanShowAfterFinish || CanCount && response is { LevelScoreWithStreak: > 0 };

    public override PromoView.Data CreateScreenData(bool autoShow) => new MinigamesMainScreen.Data { promo = this, autoshow = autoShow };

    public override async Task<UIScreen?> ShowMainScreen(PromoView.Data? data) =>
        data is MinigamesMainScreen.Data minigame ? await MinigamesMainScreen.ShowScreen(Data, minigame) : null;

    /// <inheritdoc cref="PlayMinigame"/>
    protected virtual Task<bool> PlayLevel() => Task.FromResult(false);

    public override Task? CheckPromoFinish() => NeedFinalize && !_nextTry.Passed ? null : base.CheckPromoFinish();

    /// <summary>The camera goes to the event's island first. Whoever hasn't been introduced to the event begins there.</summary>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        var island = GameScenePlayerCity.Get()?.GetSlot<EventIslandEntityBehaviour>() is { } place && place.HasEvent(this) ? place : null;
        if (island != null && WorldController.Instance is { } world)
            using (ScreenController.LockScreen())
                await world.CameraController.MoveCameraTo(island.Object.WorldPosition);
        var screen = await base.ShowScreenInternal(autoshow);
        if (screen == null && IsActivePromo)
            island.Alive()?.Tap();
        return screen;
    }

    protected override async Task FinalizeEvent()
    {
        if (CompleteLock)
            return;
        _nextTry = Timestamp.Now + RetryTime;
        await base.FinalizeEvent();
        if (!NeedFinalize)
            PromoSystem.SetPickedEventIcon(new SummaryPromoIconMediator(Data, Leaderboard));
    }

    protected override async Task<UIScreen?> FinalizeEventInternal()
    {
        await GetLeaderboard();
        SaveLeaderboard();
        var response = await new Promotions.SummarizeEvent { data = Data };
        if (!SharedUtils.IsAnyExists(response.Awards))
            return null;
        var gift = new AwardsScreen.Gift(response.Awards!, Host, Data.caption, description: LeaderboardAwardData.EventLeaderboardAwardDesc[response.Rank + 1]);
        return await ScreenController.Screen<AwardsScreen>().Show(gift);
    }
}
