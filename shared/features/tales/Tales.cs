namespace Corvane.Modules;

/// <summary>The player's way through the tales.</summary>
public sealed partial class Tales : Module<Tales>
{
    public bool IsComplete(TaleData tale) => false;
}
