using System.Globalization;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A time in whole seconds since 1970 (UTC). 0 means that it isn't set, and <see cref="Maximum"/> means never.</summary>
public struct Timestamp(int value) : ISelfSerializer, IEquatable<Timestamp>, IComparable<Timestamp>
{
    public static readonly DateTime UnixEpoch = DateTime.UnixEpoch;
    public static readonly Timestamp Null = new(0);
    public static readonly Timestamp Maximum = new(int.MaxValue);

    public int value { readonly get; private set; } = value;

    public static Timestamp Now => GameTime.time;

    /// <summary>Whether the time isn't in the future. Also true if it isn't set.</summary>
    public readonly bool Passed => Now >= this;

    /// <summary>The duration until this time. Negative after the time has passed.</summary>
    public readonly Duration TimeLeft => this - Now;

    public readonly Duration TimePassed => Now - this;

    public readonly bool IsNull => value == 0;

    public readonly bool IsMaximum => value == int.MaxValue;

    /// <summary>Whether the time is set and hasn't passed yet.</summary>
    public readonly bool IsActive => value != 0 && !Passed;

    public readonly DateTime ToDateTime => UnixEpoch.AddSeconds(value);

    /// <summary>Converts a date. It is read as UTC, regardless of its <see cref="DateTime.Kind"/>.</summary>
    public static Timestamp FromDateTime(DateTime date) =>
        new(IntMath.Truncate(new TimeSpan(date.Ticks - UnixEpoch.Ticks).TotalSeconds));

    /// <summary>Returns the day in the given time zone, counted from 1970.</summary>
    public readonly int Day(Duration timezone) => (value + timezone.value) / GameTime.DAY;

    /// <summary>Returns the time at which a day begins in the given time zone.</summary>
    public static Timestamp DayStart(int day, Duration timezone) => new(day * GameTime.DAY - timezone.value);

    public static Timestamp Min(Timestamp a, Timestamp b) => a < b ? a : b;

    public static Timestamp Max(Timestamp a, Timestamp b) => a > b ? a : b;

    public static Timestamp operator +(Timestamp time, Duration duration) => new(time.value + duration.value);

    public static Timestamp operator -(Timestamp time, Duration duration) => new(time.value - duration.value);

    public static Duration operator -(Timestamp a, Timestamp b) => new(a.value - b.value);

    public static Duration operator %(Timestamp time, Duration duration) => new(IntMath.Remainder(time.value, duration.value));

    public static int operator /(Timestamp time, Duration duration) => IntMath.Divide(time.value, duration.value);

    public static bool operator ==(Timestamp a, Timestamp b) => a.value == b.value;

    public static bool operator !=(Timestamp a, Timestamp b) => a.value != b.value;

    public static bool operator <(Timestamp a, Timestamp b) => a.value < b.value;

    public static bool operator <=(Timestamp a, Timestamp b) => a.value <= b.value;

    public static bool operator >(Timestamp a, Timestamp b) => a.value > b.value;

    public static bool operator >=(Timestamp a, Timestamp b) => a.value >= b.value;

    public static explicit operator int(Timestamp time) => time.value;

    public readonly int CompareTo(Timestamp other) => value.CompareTo(other.value);

    public readonly bool Equals(Timestamp other) => value == other.value;

    public override readonly bool Equals(object? other) => other is Timestamp time && Equals(time);

    public override readonly int GetHashCode() => value;

    /// <summary>Returns the local date and the distance from now, for logs and developer panels.</summary>
    public override readonly string ToString()
    {
        if (IsMaximum)
            return "Never";
        if (IsNull)
            return "-";
        string date = ToDateTime.ToLocalTime().ToString("R", CultureInfo.InvariantCulture);
        var left = TimeLeft;
        return left > 0 ? $"{date}(in {left})" : $"{date} ({-left} ago)";
    }

    /// <summary>Returns the date and time in the device's time zone. By default, the month comes first in every language.</summary>
    public readonly string ToShortString(string format = "MM/dd HH:mm") =>
        ToDateTime.ToLocalTime().ToString(format, CultureInfo.InvariantCulture);

    public readonly void Serialize(BsonWriter writer) => writer.WriteInt32(value);

    public readonly bool ShouldSerialize() => value != 0;

    /// <summary>Reads the time from a 32-bit number of seconds or a 64-bit number of milliseconds.</summary>
    public void Deserialize(BsonReader reader, ref bool changed)
    {
        int old = value;
        value = reader.PeekType() switch
        {
            BsonType.Int32 => reader.ReadInt32(),
            BsonType.Int64 => (int)(reader.ReadInt64() / 1000),
            BsonType.Timestamp => (int)(reader.ReadTimestamp() / 1000),
            var type => throw new FormatException($"A time can't be read from the BSON type {type}."),
        };
        if (ProfileReading.Current is { } reading)
            value = reading.Correct(this).value;
        changed |= value != old;
    }
}
