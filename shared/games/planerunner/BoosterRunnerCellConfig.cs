namespace Corvane;

/// <summary>A booster on the tracks of the river race. When the plane touches it, it helps the player for a limited time.</summary>
/// <remarks>Only <see cref="MultiplierBoosterConfig"/> has an effect so far, so the game's tracks contain no other boosters.</remarks>
public abstract class BoosterRunnerCellConfig : RunnerCellConfig
{
    public enum BoosterType
    {
        Magnet = 0,
        Shield = 1,
        Multiplier = 2,
    }

    /// <summary>The time for which the booster helps. It starts again if the plane touches another booster of this kind.</summary>
    public Duration BoosterDuration;

    public Icon BoosterIcon = new();

    public override LevelCellType CellType => LevelCellType.Booster;

    public abstract BoosterType Booster { get; }

    public override Icon GetIcon() => BoosterIcon;
}

/// <summary>A booster that multiplies the points that the player gets for flags.</summary>
public sealed class MultiplierBoosterConfig : BoosterRunnerCellConfig
{
    public int MultiplyValue = 5;

    public override BoosterType Booster => BoosterType.Multiplier;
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
