using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The client side of an event with mini-games. Each game costs a life. The points from all games earn awards and a rank on the leaderboard.</summary>
/// <remarks>
/// TLE means "time-limited event". Each mini-game has its own subclass, which its <see cref="PromoKind"/> registers. The phases of an event:
/// <list type="number">
/// <item>It is announced: <c>IsAnnounceTime</c> is true, and nothing can be played yet.</item>
/// <item>It runs: <c>IsOpen</c> and <see cref="CanAddLife"/> are true, and <see cref="CanPlayEvent"/> while the player has lives.</item>
/// <item>Its time is up: <see cref="NeedFinalize"/> is true until the results are known. A game that ends now still counts (<see cref="CanCount"/>).</item>
/// <item>The results are known: the leaderboard can still be opened (<see cref="CanShowAfterFinish"/>).</item>
/// </list>
/// TLEEventPromoBehaviour.Steps.cs lists what a mini-game can add. TLEEventPromoBehaviour.Leaderboard.cs loads the leaderboard.
/// </remarks>
public abstract partial class TLEEventPromoBehaviour(TLEEventData data) : ScheduledEventPromoBehavior<TLEEventData, TLEEventPromoProgress>(data),
    IPromoLeaderboard, IEventPlayMinigame, IEventWithCostBehaviour
{
    /// <summary>The time before the final leaderboard is requested again, if the first request has failed.</summary>
    static readonly Duration RetryTime = Duration.Minutes(1);

    /// <summary>The earliest time for the next attempt to determine the event's results. Set before each attempt, because it may fail.</summary>
    Timestamp _nextTry;

    public new TLEEventData EventData => Data;
    public IEventWithCost EventWithCost => Data;
    public LeaderboardAwardData AwardData => Data.awardData;
    public virtual int Score => Progress?.Score ?? 0;

    /// <summary>The name of the character who hosts the event and hands over its awards.</summary>
    public string Host => AwardData.characterData?.name ?? AwardsScreen.DefaultPerson;

    public virtual Lkey<int> LevelName => GlobalKeys.LevelNumber;
    public ItemStack Life => Inventory.InstanceReadonly.CountItemStack(Data.eventCurrencyCost);

    /// <summary>Whether the player moves on to the next level even after losing the current one.</summary>
    public virtual bool GoesOnAfterLoss => false;

    /// <summary>Whether the event still accepts the results of games. After its end, it does so until the final leaderboard has been determined.</summary>
    public bool CanCount => promoState == PromoState.Active && HasProgressData;

    /// <summary>Whether the player can get more lives. False after the event, when they would be useless.</summary>
    public bool CanAddLife => IsOpen;

    public override bool CanPlayEvent => base.CanPlayEvent && Inventory.InstanceReadonly.Enough(Data.eventCurrencyCost);

    public override bool NeedShowIconNotify => CanPlayEvent;

    public override bool NeedFinalize => Progress is { NeedSummarize: true };

    public override bool CanShowAfterFinish => Leaderboard != null;

    /// <summary>The price for continuing the game that was just lost, or null if that isn't possible.</summary>
    public FailRedeemData? CurrentRedeemData =>
        Progress is { } progress && Data.redeemData is { Length: > 0 } prices ? prices[Math.Clamp(progress.GetRedeemIndex(), 0, prices.Length - 1)] : null;

    public virtual async Task<bool> PlayMinigame()
    {
        if (!CanPlayEvent)
        {
            if (!CanAddLife || IsAnnounceTime)
                return false;
            var purchase = await ShowNeedLifeScreen();
            if (purchase is not { HasError: false })
                return false;
        }
        if (!IsOpen)
            return false;
        return await PlayLevel();
    }

    public abstract AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);

    public virtual async Task<PurchaseResult?> ShowNeedLifeScreen() =>
        await ScreenController.Screen<AddEventLifeScreen>().Show(new AddEventLifeScreen.Data(this)).WaitForResult<AddEventLifeScreen, PurchaseResult?>();

    /// <summary>Opens the event's main screen after a game, to show its result.</summary>
    /// <param name="response">The server's response to the finished game, or null if there was none.</param>
    /// <returns>The screen, or null if there is nothing to show because the event has ended and the game was lost.</returns>
    public async Task<UIScreen?> ShowScreenWithGameResult(Promotions.CompleteMinigameResponse? response) =>
        HasNews(response) ? await ShowMainScreen(new MinigamesMainScreen.Data { promo = this, autoshow = true, gameResult = response }) : null;

    /// <summary>Returns whether the main screen has content: a running event, a leaderboard, or new points from a game that ended after the event.</summary>
    public bool HasNews(Promotions.CompleteMinigameResponse? response) =>
        IsActivePromo || CanShowAfterFinish || CanCount && response is { LevelScoreWithStreak: > 0 };

    public override PromoView.Data CreateScreenData(bool autoShow) => new MinigamesMainScreen.Data { promo = this, autoshow = autoShow };

    public override async Task<UIScreen?> ShowMainScreen(PromoView.Data? data) =>
        data is MinigamesMainScreen.Data minigame ? await MinigamesMainScreen.ShowScreen(Data, minigame) : null;

    /// <inheritdoc/>
    /// <remarks>If the last attempt to determine the results has failed, returns null until the next one is due.</remarks>
    public override Task? CheckPromoFinish() => NeedFinalize && !_nextTry.Passed ? null : base.CheckPromoFinish();

    /// <summary>Moves the camera to the event's island and opens the main screen. If the player hasn't seen the event's tutorial, starts it instead.</summary>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        var island = GameScenePlayerCity.Get()?.GetSlot<EventIslandEntityBehaviour>();
        if (island?.HasEvent(this) == false)
            island = null;
        if (island != null && WorldController.Instance is { } world)
            using (ScreenController.LockScreen())
                await world.CameraController.MoveCameraTo(island.Object.WorldPosition);
        var screen = await base.ShowScreenInternal(autoshow);
        // The player hasn't seen the event's tutorial. The island starts it, as for a click.
        if (screen == null && IsActivePromo)
            island.Alive()?.Tap();
        return screen;
    }

    /// <summary>Determines the results and ends the event. Then adds an icon to the main screen that opens the final leaderboard.</summary>
    protected override async Task FinalizeEvent()
    {
        // An earlier call is still running.
        if (CompleteLock)
            return;
        _nextTry = Timestamp.Now + RetryTime;
        await base.FinalizeEvent();
        if (!NeedFinalize)
            PromoSystem.SetPickedEventIcon(new SummaryPromoIconMediator(Data, Leaderboard));
    }

    /// <summary>Loads the final leaderboard, and asks the server for the awards that the player gets for the rank.</summary>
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
