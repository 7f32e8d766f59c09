using System.Globalization;
using System.Numerics;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// How every reader here walks its input. Values of an unexpected shape are skipped, so that documents of other
/// versions stay readable.
/// </summary>
public static class BsonExtensions
{
    /// <summary>Nothing but a document stands at the top of a BSON input, so one that nobody has read yet counts.</summary>
    public static bool IsAtStartOfDocument(this BsonReader reader) =>
        reader.CurrentBsonType == BsonType.Document || reader.State == BsonReaderState.Initial;

    /// <summary>Enters the document ahead, or skips any other value and answers false.</summary>
    public static bool StartObject(this BsonReader reader)
    {
        if (!reader.IsAtStartOfDocument())
        {
            reader.SkipValue();
            return false;
        }
        reader.ReadStartDocument();
        return true;
    }

    /// <summary>Leaves the document at its end; otherwise the reader stands at the next name.</summary>
    public static bool EndObject(this BsonReader reader)
    {
        if (reader.State == BsonReaderState.Type)
            reader.ReadBsonType();
        if (reader.State != BsonReaderState.EndOfDocument)
            return false;
        reader.ReadEndDocument();
        return true;
    }

    /// <summary>
    /// Enters the array ahead, or skips any other value and answers false. At the top of a BSON input an array is
    /// stored as a document whose names are its positions.
    /// </summary>
    public static bool StartArray(this BsonReader reader)
    {
        if (reader.CurrentBsonType == BsonType.Array || reader.State == BsonReaderState.Initial && reader is JsonReader)
            reader.ReadStartArray();
        else if (reader.State == BsonReaderState.Initial)
            reader.ReadStartDocument();
        else
        {
            reader.SkipValue();
            return false;
        }
        return true;
    }

    /// <summary>Leaves the array at its end; otherwise the reader stands at the next value, and exactly one must be read.</summary>
    public static bool EndArray(this BsonReader reader)
    {
        if (reader.State == BsonReaderState.Type)
            reader.ReadBsonType();
        switch (reader.State)
        {
            case BsonReaderState.EndOfArray:
                reader.ReadEndArray();
                return true;
            case BsonReaderState.EndOfDocument:
                reader.ReadEndDocument();
                return true;
            case BsonReaderState.Name:
                reader.SkipName();
                return false;
            default:
                return false;
        }
    }

    /// <summary>The type of the value ahead.</summary>
    public static BsonType PeekType(this BsonReader reader)
    {
        if (reader.State is BsonReaderState.Type or BsonReaderState.Initial)
            reader.ReadBsonType();
        return reader.CurrentBsonType;
    }

    /// <summary>
    /// Reads a number in whatever form it was stored: another width, text, a truth value. Null reads as 0, and what
    /// can't be a number is skipped and gives <paramref name="def"/>.
    /// </summary>
    public static T ReadValue<T>(this BsonReader reader, T def) where T : struct, INumber<T>
    {
        switch (reader.PeekType())
        {
            case BsonType.Int32:
                return T.CreateChecked(reader.ReadInt32());
            case BsonType.Int64:
                return T.CreateChecked(reader.ReadInt64());
            case BsonType.Double:
                return FromDouble<T>(reader.ReadDouble());
            case BsonType.Decimal128:
                var number = reader.ReadDecimal128();
                return IsFloating<T>() ? T.CreateChecked(Decimal128.ToDouble(number)) : T.CreateChecked(Decimal128.ToDecimal(number));
            case BsonType.String:
                return T.Parse(reader.ReadString(), IsFloating<T>() ? NumberStyles.Float | NumberStyles.AllowThousands : NumberStyles.Integer,
                    CultureInfo.InvariantCulture);
            case BsonType.Boolean:
                return reader.ReadBoolean() ? T.One : T.Zero;
            case BsonType.Null:
                reader.ReadNull();
                return T.Zero;
            case BsonType.ObjectId:
                throw new InvalidCastException($"The id {reader.ReadObjectId()} is no number.");
            default:
                reader.SkipValue();
                return def;
        }
    }

    /// <summary>Reads one element of the document ahead by its name, and leaves the reader where it was.</summary>
    public static T? Lookup<T>(this BsonReader reader, string key)
    {
        var start = reader.GetBookmark();
        var value = reader.StartObject() && FindName(reader, key) ? Serialization.Deserialize<T>(reader) : default;
        reader.ReturnToBookmark(start);
        return value;
    }

    /// <summary>A copy of all bytes of a buffer.</summary>
    public static byte[] ToByteArray(this IByteBuffer buffer)
    {
        byte[] bytes = new byte[buffer.Length];
        buffer.GetBytes(0, bytes, 0, bytes.Length);
        return bytes;
    }

    public static bool SlicesEquals(ArraySegment<byte> a, ArraySegment<byte> b) => a.AsSpan().SequenceEqual(b);

    /// <summary>Compares in place, however the buffers are cut into chunks.</summary>
    public static bool BytesEquals(IByteBuffer? a, IByteBuffer? b)
    {
        if (ReferenceEquals(a, b))
            return true;
        if (a == null || b == null || a.Length != b.Length)
            return false;
        for (int position = 0, count; position < a.Length; position += count)
        {
            var left = a.AccessBackingBytes(position);
            var right = b.AccessBackingBytes(position);
            count = Math.Min(Math.Min(left.Count, right.Count), a.Length - position);
            if (count == 0 || !SlicesEquals(left[..count], right[..count]))
                return false;
        }
        return true;
    }

    public static bool ByteArrayEquals(byte[]? a, byte[]? b) => a != null && b != null && a.AsSpan().SequenceEqual(b);

    /// <summary>
    /// Equal as bytes, or else as documents: 0 and -0 differ only as bytes. Bytes that are no document are simply
    /// another value.
    /// </summary>
    public static bool BsonDataEquals(byte[]? a, byte[]? b)
    {
        if (a == null || b == null || a.Length != b.Length)
            return false;
        return ByteArrayEquals(a, b) || BsonInput.TryParse(a) is { } document && document.Equals(BsonInput.TryParse(b));
    }

    static bool FindName(BsonReader reader, string key)
    {
        while (!reader.EndObject())
        {
            if (reader.ReadName() == key)
                return true;
            reader.SkipValue();
        }
        return false;
    }

    static bool IsFloating<T>() => typeof(T) == typeof(double) || typeof(T) == typeof(float);

    /// <summary>Whole numbers round to the nearest, halves to the even one.</summary>
    static T FromDouble<T>(double value) where T : struct, INumber<T> =>
        T.CreateChecked(IsFloating<T>() ? value : Math.Round(value, MidpointRounding.ToEven));
}
