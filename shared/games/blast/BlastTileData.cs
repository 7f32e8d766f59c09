namespace Corvane;

/// <summary>A kind of tile on a puzzle board.</summary>
public abstract class BlastTileData : GameItemComponent
{
    /// <summary>A short name for game designers who edit levels.</summary>
    public string alias = "";

    public Icon icon = new();

    /// <summary>Whether the tile leaves the board when it is collected.</summary>
    public virtual bool Destroyable => true;

    public virtual Icon GetIcon(int state) => icon;
}

/// <summary>An ordinary tile. A click removes the whole block of equal tiles that touch each other.</summary>
public class BlastScoreTileData : BlastTileData;

/// <summary>A bonus tile. A click removes only this tile and gives the player a bonus, such as more moves.</summary>
public abstract class BlastBonusTileData : BlastTileData
{
    /// <summary>The chance that a new tile is this bonus, in percent minus 1: 5 means 6%. 0 means never.</summary>
    public int probability;

    /// <summary>Returns whether a new tile becomes this bonus.</summary>
    /// <param name="draw">A random number from 0 to 99.</param>
    public bool IsDrawnBy(int draw) => probability >= 1 && draw <= probability;

    public abstract int Amount { get; }
}

/// <summary>A bonus tile that gives the player more moves.</summary>
public class BlastMovesBonusTileData : BlastBonusTileData
{
    public int amount;

    public override int Amount => amount;
}

/// <summary>An obstacle. It can't move, and it is hit when the player removes tiles next to it.</summary>
public abstract class BlastObstacleTileData : BlastTileData
{
    /// <summary>The icons of the obstacle, one for each state. The board draws boxes without them.</summary>
    public Icon[] states = [];

    /// <summary>The type of goal that counts this obstacle. Nothing reads it yet: <see cref="BlastGoal"/> decides by the class.</summary>
    public abstract BlastGoalType GetGoalType { get; }

    public override Icon GetIcon(int state) => state >= 0 && state < states.Length ? states[state] : icon;
}

/// <summary>A box with several bands. Each hit removes a band. When no band is left, the next hit destroys the box.</summary>
public class BlastBoxObstacleTileData : BlastObstacleTileData
{
    public override BlastGoalType GetGoalType => BlastGoalType.EliminateAnyObstacle;
}

/// <summary>A garden bed that grows with each hit. When it is ripe, the next hit harvests it, and it starts to grow again.</summary>
public class BlastGardenBedTileData : BlastObstacleTileData
{
    /// <summary>The amount that one harvest adds to the goals.</summary>
    public int scoreCount;

    public override bool Destroyable => false;

    public override BlastGoalType GetGoalType => BlastGoalType.GrowRandomItem;
}
