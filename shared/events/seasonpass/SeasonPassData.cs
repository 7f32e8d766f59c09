namespace Corvane;

/// <summary>A season with its stages and awards.</summary>
public class SeasonPassData : GameItem;
