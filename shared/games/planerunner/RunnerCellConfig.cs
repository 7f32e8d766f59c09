namespace Corvane;

/// <summary>An object on a track of the river race, such as a booster or an obstacle.</summary>
public abstract class RunnerCellConfig : GameItemComponent
{
    public enum LevelCellType
    {
        None = 0,
        GamePoints = 1,
        FarmGoods = 2,
        Booster = 3,
        Barrier = 4,
    }

    public SizeVector size = SizeVector.one;

    /// <summary>The model of the object.</summary>
    public AssetReferenceGameObject prefab = new();

    public virtual LevelCellType CellType => LevelCellType.None;

    public virtual Icon GetIcon() => new();
}

/// <summary>Points that the player collects by flying through them.</summary>
public sealed class GamePointsRunnerCellConfig : RunnerCellConfig
{
    public Icon CollectedIcon = new();
    public int AddedPoints = 1;

    public override LevelCellType CellType => LevelCellType.GamePoints;

    public override Icon GetIcon() => CollectedIcon;
}

/// <summary>Goods on the track. They are only decoration and give the player nothing.</summary>
public sealed class FarmGoodsRunnerCellConfig : RunnerCellConfig
{
    public ItemStack[] CollectedItems = [];

    public override LevelCellType CellType => LevelCellType.FarmGoods;

    public override Icon GetIcon() => CollectedItems[0].item!.icon;
}

/// <summary>An obstacle. When the plane hits it, the race is lost unless the player continues it.</summary>
public sealed class BarrierRunnerCellConfig : RunnerCellConfig
{
    public Icon BarrierIcon = new();

    public override LevelCellType CellType => LevelCellType.Barrier;

    public override Icon GetIcon() => BarrierIcon;
}

/// <summary>A booster that helps the player for a limited time.</summary>
public abstract class BoosterRunnerCellConfig : RunnerCellConfig
{
    public enum BoosterType
    {
        Magnet = 0,
        Shield = 1,
        Multiplier = 2,
    }

    public Duration BoosterDuration;
    public Icon BoosterIcon = new();

    public override LevelCellType CellType => LevelCellType.Booster;

    public abstract BoosterType Booster { get; }

    public override Icon GetIcon() => BoosterIcon;
}

/// <summary>A magnet. The player can collect it, but it has no effect yet.</summary>
public sealed class MagnetBoosterConfig : BoosterRunnerCellConfig
{
    public float MagnetRadius = 5;

    public override BoosterType Booster => BoosterType.Magnet;
}

/// <summary>A shield. The player can collect it, but it has no effect yet.</summary>
public sealed class ShieldBoosterConfig : BoosterRunnerCellConfig
{
    public int ShieldPoints = 1;

    public override BoosterType Booster => BoosterType.Shield;
}

/// <summary>A booster that multiplies the points that the player collects.</summary>
public sealed class MultiplierBoosterConfig : BoosterRunnerCellConfig
{
    public int MultiplyValue = 5;

    public override BoosterType Booster => BoosterType.Multiplier;
}

/// <summary>All objects that the tracks can contain.</summary>
public class RunnerCellsDataConfig : GameItemContainer<RunnerCellConfig>;
