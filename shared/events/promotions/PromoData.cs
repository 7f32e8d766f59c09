namespace Corvane;

/// <summary>Something that runs for a while: an offer or an event.</summary>
public abstract class PromoData : GameItem;
