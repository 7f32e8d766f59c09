namespace Corvane.Modules;

/// <summary>The player's way through the tales.</summary>
[ModuleVersion(1)]
public sealed partial class Tales : Module<Tales>
{
    public bool IsComplete(TaleData tale) => false;

    /// <summary>Counts the tale as told.</summary>
    public void SkipTale(TaleData tale) { }
}
