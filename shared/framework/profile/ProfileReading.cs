namespace Corvane;

/// <summary>Marks everything that the current thread deserializes as part of a profile, until disposed.</summary>
/// <remarks>
/// References to removed records and impossible times are then corrected instead of causing errors, so that old
/// profiles stay readable.
/// </remarks>
public sealed class ProfileReading : IDisposable
{
    [ThreadStatic] static ProfileReading? s_current;

    readonly ProfileReading? _outer = s_current;
    readonly Timestamp _latest;

    /// <param name="latest">The latest time at which any waiting time can end. Later times are corrected.</param>
    public ProfileReading(Timestamp latest)
    {
        _latest = latest;
        s_current = this;
    }

    /// <summary>The instance that corrects what the current thread deserializes, or null if the data isn't part of a profile, such as a request.</summary>
    public static ProfileReading? Current => s_current;

    /// <summary>Creates another instance for the same profile, to correct data that is deserialized later.</summary>
    public ProfileReading Continue() => new(_latest);

    /// <summary>Returns the stored time, or the current time if the stored one is impossibly far ahead.</summary>
    public Timestamp Correct(Timestamp stored) => stored > _latest && !stored.IsMaximum ? Timestamp.Now : stored;

    public void Dispose() => s_current = _outer;
}
