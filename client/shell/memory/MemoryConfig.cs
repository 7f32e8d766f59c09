namespace Corvane.Shell;

/// <summary>Determines when closed screens are unloaded to save memory. The values are in <c>content/singletons/MemoryConfig.json</c>.</summary>
public sealed class MemoryConfig : ScriptableSingleton<MemoryConfig>
{
    /// <summary>The memory use of the process at which screens are unloaded, in MiB. 0 means never.</summary>
    public int memoryThreshold;

    /// <summary>The time between two checks of the memory, in seconds.</summary>
    public float checkingDelay = 10;

    /// <summary>The time for which a screen is kept after it has closed, because the player may soon open it again.</summary>
    public Duration afterCloseDelay = Duration.Minutes(1);
}
