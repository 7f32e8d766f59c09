using Corvane.Modules;

namespace Corvane;

// Lets the player continue a round when no moves are left: for a price, for a rewarded video or, once in an event, for free.
public abstract partial class BlastLevel
{
    /// <summary>The number of moves with which the player continues.</summary>
    public abstract int MovesBuyAmount { get; }

    public ItemStack MovesBuyStack => ItemStack.BlastMoves(MovesBuyAmount, data.tiles);

    /// <summary>Returns the price for continuing. Empty if it is free.</summary>
    public abstract ItemStack[] GetMovesCost();

    /// <summary>Forgets how often the player has continued the round, so that the prices start again.</summary>
    public void ResetContinuations()
    {
        buyMoves = 0;
        AdsRedeemIndex = 0;
    }

    /// <summary>Gives the player more moves. Fails the request unless a round is running and has no moves left.</summary>
    /// <param name="movesCount">The number of moves.</param>
    /// <param name="addCount">Whether to count this in <see cref="buyMoves"/>.</param>
    public void AddMoves(int movesCount, bool addCount)
    {
        CheckCanAddMoves();
        moves += movesCount;
        if (addCount)
            buyMoves++;
    }

    /// <summary>Sells moves to the player, under the same conditions as <see cref="AddMoves"/>.</summary>
    /// <param name="movesCost">The price. Empty if the moves are free.</param>
    /// <param name="transaction">The reason for the payment, for analytics.</param>
    public void BuyMoves(ItemStack[] movesCost, TransactionInfo transaction)
    {
        CheckCanAddMoves();
        // Simulations play on, even if the player can't afford the price.
        Inventory.Instance.EnsureSimulatedPlayerHas(movesCost);
        Inventory.Instance.Spend(movesCost, transaction);
        moves += MovesBuyAmount;
        buyMoves++;
    }

    /// <summary>Gives the player more moves for a rewarded video.</summary>
    public void AddMovesForAds()
    {
        AddMoves(MovesBuyAmount, addCount: false);
        AdsRedeemIndex++;
    }

    void CheckCanAddMoves()
    {
        if (!IsStarted)
            RequestBase.Fail("Level not started");
        if (moves >= 1)
            RequestBase.Fail("Enough moves");
    }
}
