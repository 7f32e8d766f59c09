namespace Corvane;

/// <summary>A placement as analytics report it.</summary>
public sealed record AdvPlacementInfo(string placement, int viewed, int limit, string item_id);
