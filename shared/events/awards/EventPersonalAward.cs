namespace Corvane;

/// <summary>One stage of an event, and the award for reaching it.</summary>
public class EventPersonalAward
{
    /// <summary>Whether <see cref="amount"/> replaces the amount in the <see cref="EventAwardBlock"/>. Has no effect without <c>useChain</c>.</summary>
    /// <remarks>The name suggests the opposite, so use <see cref="GetAmount"/>.</remarks>
    public bool amountFromBlock;

    public int amount;

    /// <summary>The number of points between the previous stage and this one.</summary>
    public int scorePeriod;

    /// <summary>The index of the stage's awards in <see cref="EventStageAwardData.awardBlocks"/>.</summary>
    public int blockIndex;

    /// <summary>Returns the amount of the award.</summary>
    /// <param name="inBlock">The amount in the <see cref="EventAwardBlock"/>.</param>
    internal int GetAmount(int inBlock) => amountFromBlock ? amount : inBlock;
}
