namespace Corvane;

/// <summary>A length of time as a text; by default like a clock.</summary>
public sealed class LDuration(Duration duration, Lkey<DurationFormatter>? format = null) : LString
{
    public override ILkey? keySource => format;

    public override string ToString() => (format ?? Duration.Timer)[duration.GetFormatter()].ToString();
}
