namespace Corvane.Modules;

/// <summary>The player's way through the tales.</summary>
public sealed partial class Tales : Module<Tales>
{
    public bool IsComplete(TaleData tale) => false;

    /// <summary>Counts the tale as told.</summary>
    public void SkipTale(TaleData tale) { }
}
