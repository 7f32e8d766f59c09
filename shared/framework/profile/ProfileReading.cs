namespace Corvane;

/// <summary>
/// Tells everything that this thread reads, until it is disposed, that it comes from a profile. What was stored long ago
/// may no longer fit the content or the clock, and must not keep the rest from being read.
/// </summary>
public sealed class ProfileReading : IDisposable
{
    [ThreadStatic] static ProfileReading? s_current;

    readonly ProfileReading? _outer = s_current;
    readonly Timestamp _latest;

    /// <param name="latest">The end of the longest wait that there can be.</param>
    public ProfileReading(Timestamp latest)
    {
        _latest = latest;
        s_current = this;
    }

    /// <summary>Null while something else is read, such as a request.</summary>
    public static ProfileReading? Current => s_current;

    /// <summary>For what was kept as bytes until somebody asks for it.</summary>
    public ProfileReading GoOn() => new(_latest);

    /// <summary>What lies further ahead than it can was stored while the clock was wrong, and counts as over.</summary>
    public Timestamp Correct(Timestamp stored) => stored > _latest && !stored.IsMaximum ? Timestamp.Now : stored;

    public void Dispose() => s_current = _outer;
}
