using System.Globalization;
using System.Numerics;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Extension methods for reading and comparing BSON.</summary>
/// <remarks>Values of an unexpected type are skipped, so that documents of other versions stay readable.</remarks>
public static class BsonExtensions
{
    /// <summary>Returns whether the next value is a document. Always true at the start of the data.</summary>
    /// <remarks>BSON data always starts with a document. JSON can start with another value, but the result is true even then.</remarks>
    public static bool IsAtStartOfDocument(this BsonReader reader) =>
        reader.CurrentBsonType == BsonType.Document || reader.State == BsonReaderState.Initial;

    /// <summary>If the next value is a document, enters it and returns true. Otherwise skips the value and returns false.</summary>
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

    /// <summary>Returns true and leaves the document if it has no more elements. Otherwise, the reader is positioned at the next name.</summary>
    /// <remarks>Each element is read like this: <c>while (!reader.EndObject()) Read(reader.ReadName(), reader);</c></remarks>
    public static bool EndObject(this BsonReader reader)
    {
        if (reader.State == BsonReaderState.Type)
            reader.ReadBsonType();
        if (reader.State != BsonReaderState.EndOfDocument)
            return false;
        reader.ReadEndDocument();
        return true;
    }

    /// <summary>Enters the next array and returns true. Any other value is skipped, and the result is false.</summary>
    /// <remarks>BSON data always starts with a document, so an array there is stored as one, with its indexes as names. JSON can start with an array.</remarks>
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

    /// <summary>Returns true and leaves the array if it has no more elements. Otherwise, the caller must read exactly one element.</summary>
    /// <remarks>Each element is read like this: <c>while (!reader.EndArray()) list.Add(Read(reader));</c></remarks>
    public static bool EndArray(this BsonReader reader)
    {
        if (reader.State == BsonReaderState.Type)
            reader.ReadBsonType();
        switch (reader.State)
        {
            case BsonReaderState.EndOfArray:
                reader.ReadEndArray();
                return true;
            // In this case and the next, the array is stored as a document.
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

    /// <summary>Returns the type of the next value.</summary>
    public static BsonType PeekType(this BsonReader reader)
    {
        if (reader.State is BsonReaderState.Type or BsonReaderState.Initial)
            reader.ReadBsonType();
        return reader.CurrentBsonType;
    }

    /// <summary>Reads a number. Numbers of other types, texts and booleans are converted, and null gives 0.</summary>
    /// <param name="reader">The reader, positioned at the value.</param>
    /// <param name="def">The result for all other types except object ids, which cause an exception.</param>
    /// <exception cref="FormatException">The value is a text that can't be read as <typeparamref name="T"/>, such as "1.5" as an int.</exception>
    /// <exception cref="OverflowException">The number is outside the range of <typeparamref name="T"/>. Float and double become infinite instead.</exception>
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
                throw new InvalidCastException($"The object id {reader.ReadObjectId()} can't be read as a number.");
            default:
                reader.SkipValue();
                return def;
        }
    }

    /// <summary>Returns the element with this name from the next document, without moving the reader. Returns the default value if there is none.</summary>
    public static T? Lookup<T>(this BsonReader reader, string key)
    {
        var start = reader.GetBookmark();
        var value = reader.StartObject() && FindName(reader, key) ? Serialization.Deserialize<T>(reader) : default;
        reader.ReturnToBookmark(start);
        return value;
    }

    /// <summary>Returns a copy of the buffer's content.</summary>
    public static byte[] ToByteArray(this IByteBuffer buffer)
    {
        byte[] bytes = new byte[buffer.Length];
        buffer.GetBytes(0, bytes, 0, bytes.Length);
        return bytes;
    }

    public static bool SlicesEquals(ArraySegment<byte> a, ArraySegment<byte> b) => a.AsSpan().SequenceEqual(b);

    /// <summary>Returns whether two buffers have the same content, without copying them. Two nulls are equal.</summary>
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

    /// <summary>Returns whether two arrays have the same content. Null equals nothing, not even null.</summary>
    public static bool ByteArrayEquals(byte[]? a, byte[]? b) => a != null && b != null && a.AsSpan().SequenceEqual(b);

    /// <summary>Returns whether two serialized documents are equal. They are compared as documents if their bytes differ, because 0 equals -0.</summary>
    /// <remarks>Data that isn't a valid document only equals the same bytes. As in <see cref="ByteArrayEquals"/>, null equals nothing.</remarks>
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

    /// <summary>Converts a double. For integer types, rounds to the nearest integer, and halves to the even one.</summary>
    static T FromDouble<T>(double value) where T : struct, INumber<T> =>
        T.CreateChecked(IsFloating<T>() ? value : Math.Round(value, MidpointRounding.ToEven));
}
