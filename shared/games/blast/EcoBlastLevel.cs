namespace Corvane;

/// <summary>A level of the sorting yard, where players can always play.</summary>
public sealed class EcoBlastLevel : BlastLevel
{
    public override ItemStack LevelCost => BlastData.Instance.LevelCost;

    public override int MovesBuyAmount => BlastData.Instance.movesBuyAmount;

    public override ItemStack[] GetMovesCost() => BlastData.Instance.movesCost;
}
