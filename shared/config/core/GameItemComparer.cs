namespace Corvane;

/// <summary>Compares records by id, so that a record equals its variants.</summary>
public sealed class GameItemComparer : IEqualityComparer<GameItem>
{
    public static readonly GameItemComparer Default = new();

    public bool Equals(GameItem? x, GameItem? y) => (x?.itemId ?? ItemId.None) == (y?.itemId ?? ItemId.None);

    public int GetHashCode(GameItem item) => (int)item.itemId;
}
