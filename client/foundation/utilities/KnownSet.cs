using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Remembers what the player has seen of a list, so that new things in it can be marked.</summary>
public sealed class KnownSet<T> : ISelfSerializer
{
    static readonly Serializer<T[]> Serializer = Serialization.GetSerializer<T[]>(warn: true)!;

    T[]? _set;

    /// <summary>Something in it isn't known yet.</summary>
    public bool HasNewitems(IEnumerable<T> items) => items.Any(item => _set?.Contains(item) != true);

    public void UpdateSet(IEnumerable<T> items) => _set = [.. items];

    public void Serialize(BsonWriter writer) => Serializer.Serialize(writer, _set);

    public void Deserialize(BsonReader reader, ref bool changed) => _set = Serializer.Deserialize(reader, _set, ref changed);

    public bool ShouldSerialize() => Serializer.ShouldSerialize(_set);
}
