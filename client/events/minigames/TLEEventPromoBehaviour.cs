using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The client side of an event with mini-games. Each game costs a life. The points from all games earn awards and a rank on the leaderboard.</summary>
/// <remarks>
/// TLE means "time-limited event". Each mini-game has its own subclass, which its <see cref="PromoKind"/> registers. The event is first announced
/// (<c>IsAnnounceTime</c>), and then runs (<c>IsOpen</c>). When its time is up, the player's final rank is determined (<see cref="NeedFinalize"/>). After that,
/// the leaderboard can still be opened (<see cref="CanShowAfterFinish"/>). TLEEventPromoBehaviour.Steps.cs lists what a mini-game can add.
/// </remarks>
public abstract partial class TLEEventPromoBehaviour(TLEEventData data) : ScheduledEventPromoBehavior<TLEEventData, TLEEventPromoProgress>(data),
    IPromoLeaderboard, IEventPlayMinigame, IEventWithCostBehaviour
{
    public new TLEEventData EventData => Data;
    public IEventWithCost EventWithCost => Data;
    public LeaderboardAwardData AwardData => Data.awardData;
    public virtual int Score => Progress?.Score ?? 0;

    /// <summary>The name of the character who hosts the event and hands over its awards.</summary>
    public string Host => AwardData.characterData?.name ?? AwardsScreen.DefaultPerson;

    public virtual Lkey<int> LevelName => GlobalKeys.LevelNumber;

    /// <summary>Whether the player moves on to the next level even after losing the current one.</summary>
    public virtual bool GoesOnAfterLoss => false;

    public ItemStack Life => Inventory.InstanceReadonly.CountItemStack(Data.eventCurrencyCost);

    /// <summary>Whether the player can get lives: only while the event runs.</summary>
    public bool CanAddLife => IsOpen;

    /// <summary>Whether the event has started, and the player has enough lives for a game.</summary>
    public override bool CanPlayEvent => base.CanPlayEvent && Inventory.InstanceReadonly.Enough(Data.eventCurrencyCost);

    public override bool NeedShowIconNotify => CanPlayEvent;
    public override bool CanShowAfterFinish => Leaderboard != null;

    /// <summary>Whether a game that ends now still counts: while the event runs, and after that until the final rank is known.</summary>
    public bool CanCount => promoState == PromoState.Active && HasProgressData;

    /// <summary>The price for continuing the game that was just lost, or null if that isn't possible.</summary>
    public FailRedeemData? CurrentRedeemData =>
        Progress is { } progress && Data.redeemData is { Length: > 0 } prices ? prices[Math.Clamp(progress.GetRedeemIndex(), 0, prices.Length - 1)] : null;

    /// <summary>Whether the player can watch a video to continue the game that was just lost.</summary>
    public bool CanRedeemForVideo =>
        Progress is { HasVideosLeft: true } progress && progress.IsDefeatAdvertisementAvailable() && Data.redeemAdvData.CanShow();

    public virtual async Task<bool> PlayMinigame()
    {
        bool canPlay = CanPlayEvent || await TryGetLife();
        // The event may have ended while the player was buying a life.
        return canPlay && IsOpen && await PlayLevel();
    }

    public abstract AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);

    public virtual async Task<PurchaseResult?> ShowNeedLifeScreen() =>
        await ScreenController.Screen<AddEventLifeScreen>().Show(new AddEventLifeScreen.Data(this)).WaitForResult<AddEventLifeScreen, PurchaseResult?>();

    /// <summary>Opens the event's main screen after a game, to show its result.</summary>
    /// <param name="response">The server's response to the finished game, or null if there was none.</param>
    /// <returns>The screen, or null if there is nothing to show because the event has ended and the game was lost.</returns>
    public async Task<UIScreen?> ShowScreenWithGameResult(Promotions.CompleteMinigameResponse? response) =>
        HasContent(hasNewPoints: response is { LevelScoreWithStreak: > 0 })
            ? await ShowMainScreen(new MinigamesMainScreen.Data { promo = this, autoshow = true, gameResult = response })
            : null;

    /// <summary>Returns whether the main screen has content: a running event, a leaderboard, or points from a game that ended after the event.</summary>
    public bool HasContent(bool hasNewPoints) => IsActivePromo || CanShowAfterFinish || CanCount && hasNewPoints;

    public override PromoView.Data CreateScreenData(bool autoShow) => new MinigamesMainScreen.Data { promo = this, autoshow = autoShow };

    public override async Task<UIScreen?> ShowMainScreen(PromoView.Data? data) =>
        data is MinigamesMainScreen.Data minigame ? await MinigamesMainScreen.ShowScreen(Data, minigame) : null;

    /// <summary>Moves the camera to the event's island, and opens the main screen.</summary>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        var island = FindIsland();
        if (island != null && WorldController.Instance is { } world)
            using (ScreenController.LockScreen())
                await world.CameraController.MoveCameraTo(island.Object.WorldPosition);
        var screen = await base.ShowScreenInternal(autoshow);
        // The screen doesn't open before the event's start and tutorial. The island then shows when the event starts, or begins the tutorial.
        if (screen == null && IsActivePromo)
            island.Alive()?.Tap();
        return screen;
    }

    /// <summary>Offers lives to the player. Returns true if the player got some.</summary>
    async Task<bool> TryGetLife()
    {
        if (!CanAddLife || IsAnnounceTime)
            return false;
        var purchase = await ShowNeedLifeScreen();
        return purchase is { HasError: false };
    }

    /// <summary>Returns the island in the town's bay, or null if the town isn't loaded or the island shows another event.</summary>
    EventIslandEntityBehaviour? FindIsland() =>
        GameScenePlayerCity.Get()?.GetSlot<EventIslandEntityBehaviour>() is { } island && island.HasEvent(this) ? island : null;
}
