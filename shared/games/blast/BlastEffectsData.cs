namespace Corvane;

/// <summary>What may lie over the cells of a puzzle board. It stays in its cell when pieces move. The numbers go up to 15.</summary>
public class BlastEffectsData : GameItemContainer<BlastTileEffectData>
{
    public Icon anyEffectIcon = new();

    /// <summary>What counts for a goal when it goes.</summary>
    public Icon? GetEffectIcon(FileId effectId) => this[effectId]?.goalIcon;
}

/// <summary>Something over a cell of a puzzle board. It goes with the piece that is taken from there.</summary>
public abstract class BlastTileEffectData : GameItemComponent
{
    public Icon goalIcon = new();

    /// <summary>A short name for those who edit levels.</summary>
    public string alias = "";
}

/// <summary>A bubble counts for goals, and does nothing else.</summary>
public class BlastBubbleEffectData : BlastTileEffectData
{
    public Icon icon = new();
}

/// <summary>Comes when a large group is taken, where it was tapped.</summary>
public abstract class BlastBoosterData : BlastTileEffectData
{
    /// <summary>The smallest group that it comes of.</summary>
    public int tilesCount;
}

/// <summary>Makes the group in which it is taken count more.</summary>
public class BlastMultiplierBoosterData : BlastBoosterData
{
    public int multiplier;
}
