using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Serializers for members that are declared as a base class and hold one of its subclasses.</summary>
public static class SerializationExtended
{
    /// <summary>Called once, at start.</summary>
    public static void Initialize()
    {
        Serialization.AddSerializer(new RegularObjectSerializer<Vector2Int>());
        Serialization.AddSerializer(new RegularObjectSerializer<Vector3Int>());
    }

    /// <summary>
    /// No type is ever written down: one of the record's own members names its configuration, and that decides the
    /// class. This one reads that member ahead of the others.
    /// </summary>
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
            // Where there is no document there is nothing to name a class for.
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

        /// <summary>Null where the value is to be left out.</summary>
        protected virtual Type? GetTypeFrom(K? id) => typeof(T);
    }

    /// <summary>Asks a function for the class.</summary>
    public sealed class CallbackDiscriminatorSerializer<T, K>(string key, Func<K?, Type?> callback) : DiscriminatorSerializer<T, K>(key) where T : class
    {
        protected override Type? GetTypeFrom(K? id) => callback(id);
    }

    /// <summary>The member names one of the classes that are registered for the base class.</summary>
    public sealed class StringDiscriminatorSerializer<T>(string key) : DiscriminatorSerializer<T, string>(key) where T : class
    {
        static readonly Dictionary<string, Type> Types = ReflectionInitialization.GetSubTypes(typeof(T));

        protected override Type? GetTypeFrom(string? id) => Types[id!];
    }
}
