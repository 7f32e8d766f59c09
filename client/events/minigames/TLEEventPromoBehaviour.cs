using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>The client side of an event with mini-games. Each game costs a life. The points from all games earn awards and a rank on the leaderboard.</summary>
/// <remarks>
/// TLE means "time-limited event". Each mini-game has its own subclass. TLEEventPromoBehaviour.Steps.cs lists what it can add. These are the phases:
/// <list type="number">
/// <item>It is announced (<c>IsAnnounceTime</c>). The player can't do anything yet.</item>
/// <item>It is running (<c>IsOpen</c>). The player can start games and buy lives.</item>
/// <item>Its time is up. A game that has already started can still earn awards (<see cref="CanCount"/>), but doesn't change the final rank.</item>
/// <item>It is over. Only the leaderboard can still be opened (<see cref="CanShowAfterFinish"/>).</item>
/// </list>
/// </remarks>
public abstract partial class TLEEventPromoBehaviour(TLEEventData data) : ScheduledEventPromoBehavior<TLEEventData, TLEEventPromoProgress>(data),
    IPromoLeaderboard, IEventPlayMinigame, IEventWithCostBehaviour
{
    public new TLEEventData EventData => Data;
    public LeaderboardAwardData AwardData => Data.awardData;
    public virtual int Score => Progress?.Score ?? 0;

    /// <summary>The name of the character who hosts the event and hands over its awards.</summary>
    public string Host => AwardData.Character?.name ?? AwardsScreen.DefaultPerson;

    public virtual Lkey<int> LevelName => GlobalKeys.LevelNumber;

    /// <summary>Whether the player moves on to the next level even after losing the current one.</summary>
    public virtual bool GoesOnAfterLoss => false;

    /// <summary>Whether a game that ends now still counts.</summary>
    public bool CanCount => promoState == PromoState.Active && HasProgressData;

    /// <summary>The price for continuing the game that was just lost, even if the player needn't pay it this time. Null if that isn't possible.</summary>
    public FailRedeemData? CurrentRedeemData =>
        Progress is { } progress && Data.redeemData is { Length: > 0 } prices ? prices.Clamp(progress.GetRedeemIndex()) : null;

    /// <summary>Whether the player can watch a video to continue the game that was just lost.</summary>
    public bool CanRedeemForVideo =>
        Progress is { HasVideosLeft: true } progress && progress.IsDefeatAdvertisementAvailable() && Data.redeemAdvData.CanShow();

    public IEventWithCost EventWithCost => Data;
    public ItemStack Life => Inventory.InstanceReadonly.CountItemStack(Data.eventCurrencyCost);
    public bool CanAddLife => IsOpen;

    /// <summary>Whether the event has started, and the player has enough lives for a game.</summary>
    public override bool CanPlayEvent => base.CanPlayEvent && Inventory.InstanceReadonly.Enough(Data.eventCurrencyCost);

    public override bool NeedShowIconNotify => CanPlayEvent;
    public override Timestamp UpdateIconTime => EventCostItemAmount.GetRefillTime(Life.eventCostItem);

    public virtual async Task<bool> PlayMinigame()
    {
        // If the schedule has changed, the event can still be open when its next run is already announced.
        if (!IsOpen || IsAnnounceTime)
            return false;
        bool hasLives = Inventory.InstanceReadonly.Enough(Data.eventCurrencyCost);
        if (!hasLives)
        {
            var purchase = await ShowNeedLifeScreen();
            hasLives = purchase is { HasError: false };
        }
        // The event may have ended while the player was buying lives.
        return hasLives && IsOpen && await PlayLevel();
    }

    public virtual async Task<PurchaseResult?> ShowNeedLifeScreen() =>
        await ScreenController.Screen<AddEventLifeScreen>().Show(new AddEventLifeScreen.Data(this)).WaitForResult<AddEventLifeScreen, PurchaseResult?>();

    public abstract AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);
}
