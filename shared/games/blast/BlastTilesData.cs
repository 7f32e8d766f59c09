namespace Corvane;

/// <summary>The kinds of tiles that a puzzle board can contain. Their ids go up to 15, because a board stores them in four bits.</summary>
public class BlastTilesData : GameItemContainer<BlastTileData>
{
    public Icon anyTileIcon = new();
    public Icon anyObstacleIcon = new();
    public Icon blastMovesIcon = new();

    public Icon? GetTileIcon(FileId tileId) => this[tileId]?.icon;
}
