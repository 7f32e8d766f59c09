namespace Corvane.Modules;

/// <summary>The player's progress through the tile puzzle.</summary>
[ModuleVersion(2)]
public sealed partial class Blast : Module<Blast>
{
    /// <summary>A level was won.</summary>
    public readonly record struct EarnBlastReward(ItemStack[] rewards) : IServerEvent;
}
