namespace Corvane.Shell;

/// <summary>When screens are given up to save memory. <c>content/singletons/MemoryConfig.json</c> sets it.</summary>
public sealed class MemoryConfig : ScriptableSingleton<MemoryConfig>
{
    /// <summary>In MB, for the whole process. 0: never.</summary>
    public int memoryThreshold;

    /// <summary>Seconds between two looks at the memory.</summary>
    public float checkingDelay = 10;

    /// <summary>A screen that closed more recently may well be opened again.</summary>
    public Duration afterCloseDelay = Duration.Minutes(1);
}
