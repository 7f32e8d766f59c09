using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

public sealed partial class FailLevelPopup
{
    /// <summary>The state of the race and of the event after the crash.</summary>
    /// <param name="points">The points of the race, which are lost if it isn't continued.</param>
    /// <param name="doublePoints">Whether the points count double, because the player has won the previous race.</param>
    /// <param name="levelProgress">The share of the track that the plane has passed, from 0 to 1.</param>
    /// <param name="redeemData">The price for continuing, and the booster that the player gets with it, if any.</param>
    /// <param name="boughtAmount">How often the player has already continued this race in any way, for analytics.</param>
    /// <param name="photo">The picture of the crash. The popup disposes it.</param>
    public sealed record Data(
        int points, bool doublePoints, float levelProgress, FailRedeemData redeemData, int boughtAmount, PlaneEventPromoBehaviour promo, RenderTarget photo)
    {
        /// <summary>The value of <see cref="myIndex"/> if there is no leaderboard, or the player isn't on it.</summary>
        public const int NoPlace = -1;

        public readonly bool freeRedeem = promo.Progress!.IsFreeRedeem;

        /// <summary>How often the player has already paid for continuing this race, which decides the price. 0 if continuing is free.</summary>
        public readonly int redeemCount = Math.Max(0, promo.Progress.GetRedeemIndex());

        public readonly TLE.TLELeaderboard? leaderboard = promo.Leaderboard;

        /// <summary>The player's index on the leaderboard, or <see cref="NoPlace"/>. The best player has index 0.</summary>
        public readonly int myIndex = Array.FindIndex(promo.Leaderboard?.players ?? [], row => row.playerId == Profile.current?.id);

        /// <summary>The rewarded video that continues the race. Null only if the event has none.</summary>
        public AdvertisementDataBase? adsSkipData { get; } = promo.Data.redeemAdvData;

        /// <summary>Compares the player with the opponent who is one place ahead. Returns null if nobody is ahead, or the player has no place.</summary>
        public LeaderboardBubbleView.Data? CompareWithNextPlace()
        {
            if (myIndex <= 0)
                return null;
            var players = leaderboard!.players!;
            var (player, opponent) = (players[myIndex], players[myIndex - 1]);
            int missingPoints = WalletMath.Saturate(opponent.score - player.score + 1);
            // Places count from 1, so the opponent's place is the player's index.
            return new(player, opponent, missingPoints, place: myIndex);
        }
    }
}
