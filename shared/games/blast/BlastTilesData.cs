namespace Corvane;

/// <summary>The kinds of tiles that lie on a puzzle board.</summary>
public class BlastTilesData : GameItemContainer<BlastTileData>;

public abstract class BlastTileData : GameItemComponent
{
    public string alias = "";
    public Icon icon = new();
}
