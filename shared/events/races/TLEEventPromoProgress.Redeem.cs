using Corvane.Modules;

namespace Corvane;

// Continuing a lost game, which the members call "redeem" or "skip fail". The first time in an event can be free. After that, each time costs the next
// price in TLEEventData.redeemData, or the player watches a rewarded video. Subclasses count both, because their rules for new games differ.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>Whether the player can continue the next lost game for free.</summary>
    public bool IsFreeRedeem => GetRedeemIndex() < 0;

    /// <summary>Whether the current game hasn't used up its rewarded videos. Each purchase also uses up one of them.</summary>
    public bool HasVideosLeft
    {
        get
        {
            int purchases = Math.Max(0, GetRedeemIndex());
            int videos = GetAdsRedeemIndex();
            return purchases + videos < Data.redeemAdvCountInLevel;
        }
    }

    /// <summary>Returns how often the current game was continued for a rewarded video.</summary>
    public abstract int GetAdsRedeemIndex();

    /// <summary>Returns the index of the price for continuing the next lost game, or a negative number if it is free.</summary>
    public abstract int GetRedeemIndex();

    /// <summary>Resets how often the player has continued a lost game. Called when a new game starts.</summary>
    public abstract void ResetRedeemIndex();

    /// <summary>Continues a lost game, for free or for a price.</summary>
    /// <param name="passedPercentage">The part of the level that the player has completed, in percent. Used only for analytics.</param>
    /// <param name="count">The index of the price that the player has seen, in <see cref="TLEEventData.redeemData"/>.</param>
    public abstract void SkipFail(int passedPercentage, int count);

    /// <summary>Continues a lost game after the player has watched a rewarded video.</summary>
    public abstract void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details);

    /// <summary>Returns whether a video can continue a lost game. Callers must also check <see cref="HasVideosLeft"/> and the video's IsEnabled.</summary>
    public bool IsDefeatAdvertisementAvailable()
    {
        if (IsFreeRedeem || Data.redeemAdvData is not { } video || !video.GetRequirement().Satisfied())
            return false;
        // A video that the player has never watched has no progress yet.
        return Advertisement.InstanceReadonly.GetProgress(video)?.IsAvailable ?? true;
    }
}
