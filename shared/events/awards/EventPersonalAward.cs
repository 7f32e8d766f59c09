namespace Corvane;

/// <summary>A stage of an event: how many points the player needs to reach it, and which awards it gives.</summary>
/// <remarks>
/// The awards are in an <see cref="EventAwardBlock"/>. In most events, the player gets all of them in the configured amounts. If the event has
/// <see cref="EventStageAwardData.useChain"/>, the player gets only one of them, at random, and the stage can replace its amount.
/// </remarks>
public class EventPersonalAward
{
    /// <summary>Whether the amount comes from this stage (<see cref="amount"/>), and not from the block. The name says the opposite.</summary>
    public bool amountFromBlock;

    /// <summary>The amount that replaces the one in the block if <see cref="amountFromBlock"/> is true.</summary>
    public int amount;

    /// <summary>The number of points that the player needs after the previous stage to reach this one.</summary>
    public int scorePeriod;

    /// <summary>The index of the stage's block in <see cref="EventStageAwardData.awardBlocks"/>.</summary>
    public int blockIndex;

    /// <summary>Returns the amount of an award from the block. Events without <see cref="EventStageAwardData.useChain"/> ignore the result.</summary>
    /// <param name="inBlock">The amount in the block.</param>
    internal int GetAmount(int inBlock) => amountFromBlock ? amount : inBlock;
}
