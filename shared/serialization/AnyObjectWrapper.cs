using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores a value whose type is known only to the code that uses it, such as the additional data of a quest's task.</summary>
/// <remarks>
/// <para>Objects and lists stay raw data until <see cref="Get"/> names their type. From then on, the wrapper contains the object itself.</para>
/// <para>
/// This is a struct so that members of this type are never null. Call <see cref="Get"/> on the member, not on a copy: the copy would create an object of
/// its own, and changes of that object wouldn't be stored.
/// </para>
/// </remarks>
public partial struct AnyObjectWrapper(object? obj) : ISelfSerializer
{
    /// <summary>The value, or an <see cref="IByteBuffer"/> with its raw data. Null if there is no value.</summary>
    object? _obj = obj;

    /// <summary>Corrects outdated parts of the raw data when it is deserialized. Null if the data doesn't come from a profile.</summary>
    ProfileReading? _source;

    public readonly bool containsRawData => _obj is IByteBuffer;

    /// <summary>Returns the value, or its raw data if <see cref="Get"/> hasn't been called yet.</summary>
    public readonly object? GetRaw() => _obj;

    /// <summary>Returns the value, or the default value of the type if there is none. All calls must use the same type.</summary>
    public T? Get<T>()
    {
        if (_obj is IByteBuffer raw)
            _obj = Decode<T>(raw);
        return _obj switch
        {
            null => default,
            T value => value,
            _ => throw new InvalidCastException("AnyObjectWrapper should be accessed as object of single type"),
        };
    }

    readonly T? Decode<T>(IByteBuffer raw)
    {
        using (_source?.Continue())
            return Serialization.Deserialize<T>(raw);
    }

    public override readonly string? ToString() => _obj?.ToString();

    public readonly bool ShouldSerialize() => _obj != null;

    public readonly void Serialize(BsonWriter writer) => SerializeObj(writer, _obj);

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        object? old = _obj;
        _obj = DeserializeObj(reader);
        _source = ProfileReading.Current;
        // Raw data always counts as changed, because buffers with the same content aren't equal.
        changed |= !Equals(old, _obj);
    }
}
