namespace Corvane;

/// <summary>A localized duration. Without a format, it looks like the display of a clock.</summary>
public sealed class LDuration(Duration duration, Lkey<DurationFormatter>? format = null) : LString
{
    public override ILkey? keySource => format;

    public override string ToString() => (format ?? Duration.Timer)[duration.GetFormatter()].ToString();
}
