namespace Corvane;

/// <summary>Compares configuration items by id: a variant counts as its base item's equal when their ids are the same.</summary>
public sealed class GameItemComparer : IEqualityComparer<GameItem>
{
    public static readonly GameItemComparer Default = new();

    public bool Equals(GameItem? x, GameItem? y) => (x?.itemId ?? ItemId.None) == (y?.itemId ?? ItemId.None);

    public int GetHashCode(GameItem item) => (int)item.itemId;
}
