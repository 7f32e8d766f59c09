namespace Corvane;

/// <summary>How often the player has received the reward of one video placement today, for analytics.</summary>
public sealed record AdvPlacementInfo(string placement, int viewed, int limit, string item_id);
