namespace Corvane;

/// <summary>A factory: finished goods on a shelf, then the recipes that wait, in one array.</summary>
public sealed class RecipeHostFactory : RecipeHost
{
    /// <summary>Entries at the front of <see cref="queue"/> that were finished as of <see cref="start"/>.</summary>
    internal int ready;

    /// <summary>When the entry at <see cref="ready"/> started.</summary>
    internal Timestamp start;

    /// <summary>The last entry number handed out.</summary>
    internal int lastId;

    internal IdFileId?[]? queue;

    /// <summary>Places bought; -1 until the first purchase counts them.</summary>
    internal int buySlots = -1;
}
