namespace Corvane;

/// <summary>The effects that can lie on cells of a puzzle board, such as bubbles. An effect stays in its cell when tiles move. Ids go up to 15.</summary>
public class BlastEffectsData : GameItemContainer<BlastTileEffectData>
{
    public Icon anyEffectIcon = new();

    /// <summary>Returns the icon that flies to a goal when the effect is collected. The goal itself shows <see cref="anyEffectIcon"/>.</summary>
    public Icon? GetEffectIcon(FileId effectId) => this[effectId]?.goalIcon;
}

/// <summary>An effect on a cell of a puzzle board. It disappears when the cell's tile is removed.</summary>
public abstract class BlastTileEffectData : GameItemComponent
{
    public Icon goalIcon = new();

    /// <summary>A short name for game designers who edit levels.</summary>
    public string alias = "";
}

/// <summary>A soap bubble. Some goals count removed bubbles. Otherwise, it has no effect.</summary>
public class BlastBubbleEffectData : BlastTileEffectData
{
    public Icon icon = new();
}

/// <summary>A booster. It appears in the clicked cell when the player removes a large block of tiles.</summary>
public abstract class BlastBoosterData : BlastTileEffectData
{
    /// <summary>The minimum number of tiles that a block must have to create this booster.</summary>
    public int tilesCount;
}

/// <summary>A booster in a block of tiles. When the player removes the block, each tile counts several times for the level's goals.</summary>
public class BlastMultiplierBoosterData : BlastBoosterData
{
    public int multiplier;
}
