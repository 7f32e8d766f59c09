namespace Corvane.Modules;

/// <summary>The player's season.</summary>
[ModuleVersion(3)]
public sealed partial class SeasonPass : Module<SeasonPass>
{
    /// <summary>None between seasons.</summary>
    public SeasonPassProgress? progress { get; internal set; }
}
