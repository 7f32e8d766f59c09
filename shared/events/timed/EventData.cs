namespace Corvane;

/// <summary>A timed event.</summary>
public abstract class EventData : PromoData
{
    public int level;
}
