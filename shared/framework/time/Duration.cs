using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A duration in whole seconds. It can be negative.</summary>
public struct Duration(int value) : ISelfSerializer, IEquatable<Duration>
{
    public static readonly Duration Zero = new(0);
    public static readonly Duration Maximum = new(int.MaxValue);

    // Texts for players. The words in brackets are members of DurationFormatter, which they are replaced with. The translations have the names of this type
    // and of the field as their key, such as "Misc.Duration.Timer". So don't move or rename these fields.

    public static readonly Lkey<DurationFormatter> Timer = "[Timer]";
    public static readonly Lkey<DurationFormatter> HoursTimer = "[HH]:[MM]:[SS]";
    public static readonly Lkey<DurationFormatter> MinutesTimer = "[MM]:[SS]";
    public static readonly Lkey<DurationFormatter> Countdown = "[Countdown]";
    public static readonly Lkey<DurationFormatter> SecondsCountdown = "[S]s";
    public static readonly Lkey<DurationFormatter> MinutesCountdown = "[M]m";
    public static readonly Lkey<DurationFormatter> HoursCountdown = "[H]h";
    public static readonly Lkey<DurationFormatter> DayCountdown = "[D]d";

    /// <summary>The <see cref="Uptime"/> at the start of the program, in milliseconds. Set at the latest when SharedStartup reads the texts above.</summary>
    static readonly long Start = Uptime.Milliseconds;

    /// <summary>The number of seconds. Only <see cref="Deserialize"/> changes it.</summary>
    public int value { readonly get; private set; } = value;

    /// <summary>The time since the program started, including the time in which the machine slept.</summary>
    /// <remarks>Calculated with floats, so each second can begin slightly early or late: after three months, by up to about half a second.</remarks>
    public static Duration RealtimeSinceStartup => new(IntMath.Truncate((Uptime.Milliseconds - Start) / 1000f));

    public readonly bool IsZero => value == 0;

    /// <summary>The seconds that remain after all whole minutes: 30 for 1:02:30. Negative durations have negative parts.</summary>
    public readonly int S => value % 60;

    /// <summary>The minutes that remain after all whole hours: 2 for 1:02:30.</summary>
    public readonly int M => value / GameTime.MINUTE % 60;

    /// <summary>The hours that remain after all whole days.</summary>
    public readonly int H => value / GameTime.HOUR % 24;

    /// <summary>The number of whole days.</summary>
    public readonly int D => value / GameTime.DAY;

    public readonly TimeSpan ToTimeSpan => TimeSpan.FromSeconds((double)value);

    public static Duration Seconds(int n) => new(n);

    public static Duration Minutes(int n) => new(n * GameTime.MINUTE);

    public static Duration Hours(int n) => new(n * GameTime.HOUR);

    public static Duration Days(int n) => new(n * GameTime.DAY);

    public static Duration FromTimeSpan(TimeSpan span) => new(IntMath.Truncate(span.TotalSeconds));

    /// <summary>Divides by another duration and rounds up. Returns 0 if this duration is 0 or negative.</summary>
    public readonly int DivideRoundUp(Duration b) => value < 1 ? 0 : IntMath.Divide(value - 1, b.value) + 1;

    /// <summary>Interpolates between two durations. Rounding can change the result by one second.</summary>
    public static Duration Lerp(Duration a, Duration b, float p) => a * (1 - p) + b * p;

    public static Duration Max(Duration a, Duration b) => a > b ? a : b;

    public readonly Duration Clamp(Duration min, Duration max) => this < min ? min : this > max ? max : this;

    /// <summary>Limits a time zone offset that a client has sent to the possible range, which is -12 to +14 hours.</summary>
    public readonly Duration ClampTimezone() => Clamp(Hours(-12), Hours(14));

    public readonly DurationFormatter GetFormatter() => new(this);

    public static Duration operator +(Duration a, Duration b) => new(a.value + b.value);

    public static Duration operator -(Duration a, Duration b) => new(a.value - b.value);

    public static Duration operator -(Duration a) => new(-a.value);

    public static Duration operator *(Duration a, int factor) => new(a.value * factor);

    public static Duration operator *(int factor, Duration a) => new(a.value * factor);

    /// <summary>Multiplies a duration. Above about half a year, the result is no longer exact to the second.</summary>
    public static Duration operator *(Duration a, float factor) => new(IntMath.Truncate(a.value * factor));

    public static Duration operator *(float factor, Duration a) => a * factor;

    // Plain numbers are seconds in the following operators: "duration / GameTime.HOUR" is the number of hours, and "duration < 60" means less than a minute.

    public static float operator /(Duration a, Duration b) => (float)a.value / b.value;

    public static float operator /(Duration a, int b) => (float)a.value / b;

    public static float operator /(int a, Duration b) => (float)a / b.value;

    public static Duration operator %(Duration a, Duration b) => new(IntMath.Remainder(a.value, b.value));

    public static bool operator ==(Duration a, Duration b) => a.value == b.value;

    public static bool operator !=(Duration a, Duration b) => a.value != b.value;

    public static bool operator <(Duration a, Duration b) => a.value < b.value;

    public static bool operator <=(Duration a, Duration b) => a.value <= b.value;

    public static bool operator >(Duration a, Duration b) => a.value > b.value;

    public static bool operator >=(Duration a, Duration b) => a.value >= b.value;

    public static bool operator <(Duration a, int b) => a.value < b;

    public static bool operator <=(Duration a, int b) => a.value <= b;

    public static bool operator >(Duration a, int b) => a.value > b;

    public static bool operator >=(Duration a, int b) => a.value >= b;

    public static bool operator <(int a, Duration b) => a < b.value;

    public static bool operator <=(int a, Duration b) => a <= b.value;

    public static bool operator >(int a, Duration b) => a > b.value;

    public static bool operator >=(int a, Duration b) => a >= b.value;

    public static explicit operator int(Duration duration) => duration.value;

    public readonly bool Equals(Duration other) => value == other.value;

    public override readonly bool Equals(object? other) => other is Duration duration && Equals(duration);

    public override readonly int GetHashCode() => value;

    /// <summary>Returns a text for logs. Players see the localized texts of <see cref="DurationFormatter"/> instead.</summary>
    public override readonly string ToString()
    {
        long seconds = Math.Abs((long)value);
        long minutes = seconds / 60, hours = seconds / GameTime.HOUR, days = seconds / GameTime.DAY;
        string text = days > 0 ? FormattableString.Invariant($"{days}d {hours % 24:00}:{minutes % 60:00}:{seconds % 60:00}")
            : hours > 0 ? FormattableString.Invariant($"{hours}:{minutes % 60:00}:{seconds % 60:00}")
            : FormattableString.Invariant($"{minutes:00}:{seconds % 60:00}");
        return value < 0 ? "MINUS " + text : text;
    }

    public readonly void Serialize(BsonWriter writer) => writer.WriteInt32(value);

    public readonly bool ShouldSerialize() => value != 0;

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        int old = value;
        value = reader.ReadInt32();
        changed |= value != old;
    }
}
