namespace Corvane;

/// <summary>An event of the tile puzzle.</summary>
public class BlastEventData : TLEEventData
{
    public override Type ProgressType => typeof(BlastEventPromoProgress);
}

/// <summary>Progress with such an event. It needs the puzzle's levels to be played.</summary>
public abstract class BlastEventPromoProgress : TLEEventPromoProgress;
