using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Serializers for vectors, and for members that are declared as a base class and hold one of its subclasses.</summary>
public static class SerializationExtended
{
    /// <summary>Registers the serializers for <see cref="Vector2Int"/> and <see cref="Vector3Int"/>.</summary>
    public static void Initialize()
    {
        Serialization.AddSerializer(new RegularObjectSerializer<Vector2Int>());
        Serialization.AddSerializer(new RegularObjectSerializer<Vector3Int>());
    }

    /// <summary>
    /// Stores objects of different subclasses. The class isn't stored: one member of the object determines it, and is
    /// read first.
    /// </summary>
    /// <typeparam name="T">The base class.</typeparam>
    /// <typeparam name="K">The type of the member that determines the class.</typeparam>
    /// <param name="key">The name of that member.</param>
    public class DiscriminatorSerializer<T, K>(string key) : RegularObjectSerializer<T> where T : class
    {
        public override void Serialize(BsonWriter writer, T? value)
        {
            if (value == null || value.GetType() == typeof(T))
                base.Serialize(writer, value);
            else
                Serialization.Require(value.GetType()).Serialize(writer, value);
        }

        public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
        {
            // Without a document, there is no member that could determine the class.
            var type = reader.IsAtStartOfDocument() ? GetTypeFrom(reader.Lookup<K>(key)) : typeof(T);
            if (type == null)
            {
                reader.SkipValue();
                return null;
            }
            if (current?.GetType() != type)
                current = null;
            return type == typeof(T)
                ? base.Deserialize(reader, current, ref changed)
                : (T?)Serialization.Require(type).Deserialize(reader, current, ref changed);
        }

        /// <summary>Returns the class of an object, or null to leave the object out.</summary>
        /// <param name="id">The value of the member that determines the class.</param>
        protected virtual Type? GetTypeFrom(K? id) => typeof(T);
    }

    /// <summary>Gets the class of each object from a callback.</summary>
    public sealed class CallbackDiscriminatorSerializer<T, K>(string key, Func<K?, Type?> callback) : DiscriminatorSerializer<T, K>(key) where T : class
    {
        protected override Type? GetTypeFrom(K? id) => callback(id);
    }

    /// <summary>Finds the class of each object by its name, among the registered subtypes of <typeparamref name="T"/>.</summary>
    public sealed class StringDiscriminatorSerializer<T>(string key) : DiscriminatorSerializer<T, string>(key) where T : class
    {
        static readonly Dictionary<string, Type> Types = ReflectionInitialization.GetSubTypes(typeof(T));

        protected override Type? GetTypeFrom(string? id) => Types[id!];
    }
}
