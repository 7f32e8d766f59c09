/*
 * Writes the elements of pairs and triples by position, each with the serializer of its own type.
 * Both Deserialize methods hand the opened array to a TupleReader, call Read once per element in
 * the order of writing, and finish with SkipRest. They work on their own copy of the tuple, so the
 * result is the returned value.
 */
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores a tuple as an array. If the stored array is shorter, the remaining elements keep their values.</summary>
sealed class SerializeTuple<T1, T2> : Serializer<(T1, T2)>
{
    readonly Serializer<T1> _first = Serialization.Require<T1>();
    readonly Serializer<T2> _second = Serialization.Require<T2>();

    public override void Serialize(BsonWriter writer, (T1, T2) value)
    {
        writer.WriteStartArray();
        _first.Serialize(writer, value.Item1);
        _second.Serialize(writer, value.Item2);
        writer.WriteEndArray();
    }

    public override (T1, T2) Deserialize(BsonReader reader, (T1, T2) current, ref bool changed)
    {
        // Anything but an array leaves the tuple as it was and reports no change.
        if (!reader.StartArray())
            return current;
        var items = new TupleReader(reader);
        items.Read(_first, ref current.Item1, ref changed);
        items.Read(_second, ref current.Item2, ref changed);
        items.SkipRest();
        return current;
    }
}

/// <inheritdoc cref="SerializeTuple{T1,T2}"/>
sealed class SerializeTuple<T1, T2, T3> : Serializer<(T1, T2, T3)>
{
    readonly Serializer<T1> _first = Serialization.Require<T1>();
    readonly Serializer<T2> _second = Serialization.Require<T2>();
    readonly Serializer<T3> _third = Serialization.Require<T3>();

    public override void Serialize(BsonWriter writer, (T1, T2, T3) value)
    {
        writer.WriteStartArray();
        _first.Serialize(writer, value.Item1);
        _second.Serialize(writer, value.Item2);
        _third.Serialize(writer, value.Item3);
        writer.WriteEndArray();
    }

    public override (T1, T2, T3) Deserialize(BsonReader reader, (T1, T2, T3) current, ref bool changed)
    {
        if (!reader.StartArray())
            return current;
        var items = new TupleReader(reader);
        items.Read(_first, ref current.Item1, ref changed);
        items.Read(_second, ref current.Item2, ref changed);
        items.Read(_third, ref current.Item3, ref changed);
        items.SkipRest();
        return current;
    }
}

/// <summary>Reads the elements of a tuple from an array, one by one. Elements that the array lacks keep their values.</summary>
ref struct TupleReader(BsonReader reader)
{
    /// <summary>
    /// Remembers that the end of the array was already read, because asking for it again would
    /// concern whatever follows the array. The flag lives in this struct, so all calls must go
    /// through the same variable.
    /// </summary>
    bool _ended;

    public void Read<T>(Serializer<T> serializer, ref T item, ref bool changed)
    {
        _ended = _ended || reader.EndArray();
        if (!_ended)
            item = serializer.Deserialize(reader, item, ref changed)!;
    }

    /// <summary>
    /// Must follow the last Read, even if no elements are left. For a pair stored as [1, 2],
    /// neither Read meets the end, so the first check here reads it. For [1, 2, 3], the 3 is
    /// skipped first. For [1], the second Read already met the end, and nothing happens here.
    /// </summary>
    public void SkipRest()
    {
        while (!_ended && !reader.EndArray())
            reader.SkipValue();
    }
}
