namespace Corvane;

/// <summary>What can be met on the track.</summary>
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

    /// <summary>Its model.</summary>
    public AssetReferenceGameObject prefab = new();

    public virtual LevelCellType CellType => LevelCellType.None;

    public virtual Icon GetIcon() => new();
}

/// <summary>Points to collect.</summary>
public sealed class GamePointsRunnerCellConfig : RunnerCellConfig
{
    public Icon CollectedIcon = new();
    public int AddedPoints = 1;

    public override LevelCellType CellType => LevelCellType.GamePoints;

    public override Icon GetIcon() => CollectedIcon;
}

/// <summary>Goods to collect. They are only looks.</summary>
public sealed class FarmGoodsRunnerCellConfig : RunnerCellConfig
{
    public ItemStack[] CollectedItems = [];

    public override LevelCellType CellType => LevelCellType.FarmGoods;

    public override Icon GetIcon() => CollectedItems[0].item!.icon;
}

/// <summary>Ends the race of whoever hits it.</summary>
public sealed class BarrierRunnerCellConfig : RunnerCellConfig
{
    public Icon BarrierIcon = new();

    public override LevelCellType CellType => LevelCellType.Barrier;

    public override Icon GetIcon() => BarrierIcon;
}

/// <summary>Helps for a while.</summary>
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

/// <summary>Can be picked up, and does nothing else yet.</summary>
public sealed class MagnetBoosterConfig : BoosterRunnerCellConfig
{
    public float MagnetRadius = 5;

    public override BoosterType Booster => BoosterType.Magnet;
}

/// <summary>Can be picked up, and does nothing else yet.</summary>
public sealed class ShieldBoosterConfig : BoosterRunnerCellConfig
{
    public int ShieldPoints = 1;

    public override BoosterType Booster => BoosterType.Shield;
}

/// <summary>Points count several times.</summary>
public sealed class MultiplierBoosterConfig : BoosterRunnerCellConfig
{
    public int MultiplyValue = 5;

    public override BoosterType Booster => BoosterType.Multiplier;
}

/// <summary>Everything that the tracks may have on them.</summary>
public class RunnerCellsDataConfig : GameItemContainer<RunnerCellConfig>;
