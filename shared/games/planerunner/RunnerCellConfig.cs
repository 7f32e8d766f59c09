namespace Corvane;

/// <summary>A kind of object on the tracks of the river race, such as a flag or an obstacle.</summary>
/// <remarks>Segments of the tracks contain these objects: see <see cref="PlaneLevelSegmentConfig"/>. Boosters are in a file of their own.</remarks>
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

    /// <summary>Has no effect, because all objects are equally large: each one takes up one lane in one row of the track.</summary>
    public SizeVector size = SizeVector.one;

    /// <summary>The model of the object.</summary>
    public AssetReferenceGameObject prefab = new();

    public virtual LevelCellType CellType => LevelCellType.None;

    /// <summary>Returns the object's icon, or an empty one. The track shows the <see cref="prefab"/> instead.</summary>
    public virtual Icon GetIcon() => new();
}

/// <summary>A flag, which gives the player points.</summary>
public sealed class GamePointsRunnerCellConfig : RunnerCellConfig
{
    public Icon CollectedIcon = new();
    public int AddedPoints = 1;

    public override LevelCellType CellType => LevelCellType.GamePoints;

    public override Icon GetIcon() => CollectedIcon;
}

/// <summary>Goods from the farm. They are only decoration: the player doesn't receive them.</summary>
public sealed class FarmGoodsRunnerCellConfig : RunnerCellConfig
{
    /// <summary>The goods. There must be at least one item, whose icon stands for all of them.</summary>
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

/// <summary>All objects that the tracks can contain.</summary>
public class RunnerCellsDataConfig : GameItemContainer<RunnerCellConfig>;
