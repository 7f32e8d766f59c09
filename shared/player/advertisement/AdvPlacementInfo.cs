namespace Corvane;

/// <summary>How often the player has watched the rewarded video of one placement today, for analytics.</summary>
public sealed record AdvPlacementInfo(string placement, int viewed, int limit, string item_id);
