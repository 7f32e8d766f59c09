namespace Corvane.Modules;

/// <summary>What developers and testers changed about the rules for this profile.</summary>
public sealed partial class Cheat : Module<Cheat>
{
    /// <summary>Milliseconds that replies are held back.</summary>
    public int debugDelay { get; internal set; }

    /// <summary>Population that was added by hand; the city counts it along with its buildings.</summary>
    public int population { get; internal set; }

    public int prosperity { get; internal set; }
}
