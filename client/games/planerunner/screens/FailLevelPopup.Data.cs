using Corvane.Games;

namespace Corvane.Gui.Games;

public sealed partial class FailLevelPopup
{
    /// <summary>The state of the race and of the event at the time of the crash.</summary>
    /// <param name="levelProgress">The share of the track that the plane has passed, from 0 to 1.</param>
    /// <param name="redeemData">The price for continuing, and the booster that the player gets with it, if any.</param>
    /// <param name="boughtAmount">How often the player has already continued this race in any way, for analytics.</param>
    /// <param name="photo">The picture of the crash. The popup disposes it.</param>
    public sealed record Data(
        int points, bool doublePoints, float levelProgress, FailRedeemData redeemData, int boughtAmount, PlaneEventPromoBehaviour promo, RenderTarget photo)
    {
        public readonly bool freeRedeem = promo.Progress!.IsFreeRedeem;

        /// <summary>How often the player has already paid for continuing. This decides the next price.</summary>
        public readonly int redeemCount = Math.Max(0, promo.Progress.GetRedeemIndex());

        public readonly TLE.TLELeaderboard? leaderboard = promo.Leaderboard;

        /// <summary>The player's index on the leaderboard. The best player has index 0. -1 if there is no leaderboard, or the player isn't on it.</summary>
        public readonly int myIndex = Array.FindIndex(promo.Leaderboard?.players ?? [], row => row.playerId == Profile.current?.id);

        /// <summary>The rewarded video that continues the race. Null only if the event has none.</summary>
        public AdvertisementDataBase? adsSkipData => promo.Data.redeemAdvData;
    }
}
