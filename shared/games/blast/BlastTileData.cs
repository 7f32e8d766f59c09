namespace Corvane;

/// <summary>A kind of piece on a puzzle board.</summary>
public abstract class BlastTileData : GameItemComponent
{
    /// <summary>A short name for those who edit levels.</summary>
    public string alias = "";

    public Icon icon = new();

    /// <summary>It is gone once it is collected.</summary>
    public virtual bool Destroyable => true;

    public virtual Icon GetIcon(int state) => icon;
}

/// <summary>An ordinary piece: equal ones that touch are taken together.</summary>
public class BlastScoreTileData : BlastTileData;

/// <summary>A piece that is taken alone and gives something.</summary>
public abstract class BlastBonusTileData : BlastTileData
{
    /// <summary>In how many of a hundred new pieces it comes, and in one more. 0 for never.</summary>
    public int probability;

    public abstract int Amount { get; }
}

/// <summary>Gives moves.</summary>
public class BlastMovesBonusTileData : BlastBonusTileData
{
    public int amount;

    public override int Amount => amount;
}

/// <summary>Stays where it is, and notices what is taken beside it.</summary>
public abstract class BlastObstacleTileData : BlastTileData
{
    /// <summary>One picture for each state.</summary>
    public Icon[] states = [];

    /// <summary>The goals that it counts for.</summary>
    public abstract BlastGoalType GetGoalType { get; }

    public override Icon GetIcon(int state) => state >= 0 && state < states.Length ? states[state] : icon;
}

/// <summary>Loses a band with each hit, and breaks without one.</summary>
public class BlastBoxObstacleTileData : BlastObstacleTileData
{
    public override BlastGoalType GetGoalType => BlastGoalType.EliminateAnyObstacle;
}

/// <summary>Grows with each hit, is harvested when it is ripe, and grows again.</summary>
public class BlastGardenBedTileData : BlastObstacleTileData
{
    /// <summary>What a harvest counts.</summary>
    public int scoreCount;

    public override bool Destroyable => false;

    public override BlastGoalType GetGoalType => BlastGoalType.GrowRandomItem;
}
