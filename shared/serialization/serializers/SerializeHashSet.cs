using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Reads hash sets. Writing throws, because the order of their elements can differ between client and server.</summary>
sealed class SerializeHashSet<T> : Serializer<HashSet<T>>
{
    readonly Serializer<T> _serializer = Serialization.Require<T>();

    public override void Serialize(BsonWriter writer, HashSet<T>? value) =>
        throw new NotSupportedException("Use OrderedHashSet class to implement HashSet");

    public override HashSet<T>? Deserialize(BsonReader reader, HashSet<T>? current, ref bool changed)
    {
        if (!reader.StartArray())
            return null;
        current ??= [];
        var items = current.ToList();
        SerializeList<T>.ReadElements(items, reader, _serializer, ref changed);
        current.Clear();
        current.UnionWith(items);
        return current;
    }
}
