namespace Corvane.Modules;

/// <summary>The player's season.</summary>
public sealed partial class SeasonPass : Module<SeasonPass>
{
    /// <summary>None between seasons.</summary>
    public SeasonPassProgress? progress { get; internal set; }
}
