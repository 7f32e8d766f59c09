using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Serializers for base classes whose objects belong to different subclasses, such as the progress of quests.</summary>
/// <remarks>
/// The subclass isn't stored. It follows from a member that the object has anyway. For example, the progress of a quest contains the id of the quest's
/// record, and the record knows the subclass. Each base class registers its serializer in its static constructor, as <see cref="QuestProgress"/> does.
/// SerializationExtended.Vectors.cs registers the serializers for vectors.
/// </remarks>
public static partial class SerializationExtended
{
    /// <summary>Stores objects of different subclasses. The class isn't stored: one member of the object determines it, and is read first.</summary>
    /// <typeparam name="T">The base class of the objects.</typeparam>
    /// <typeparam name="K">The type of the member that determines the subclass.</typeparam>
    /// <param name="key">The name of that member.</param>
    public class DiscriminatorSerializer<T, K>(string key) : RegularObjectSerializer<T> where T : class
    {
        public override void Serialize(BsonWriter writer, T? value)
        {
            // Only subclasses have serializers of their own. For T, Require would return this one again.
            if (value == null || value.GetType() == typeof(T))
                base.Serialize(writer, value);
            else
                Serialization.Require(value.GetType()).Serialize(writer, value);
        }

        public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
        {
            // Without a document, for example if null was stored, there is no member to look up.
            var type = reader.IsAtStartOfDocument() ? GetTypeFrom(reader.Lookup<K>(key)) : null;
            if (type == null)
            {
                reader.SkipValue();
                return null;
            }
            // Only an object of the same class can be updated. Otherwise, a new one replaces it.
            if (current?.GetType() != type)
                current = null;
            return type == typeof(T)
                ? base.Deserialize(reader, current, ref changed)
                : (T?)Serialization.Require(type).Deserialize(reader, current, ref changed);
        }

        /// <summary>Returns the class of a stored object, by default <typeparamref name="T"/> itself, or null to skip the object and read it as null.</summary>
        /// <param name="id">The value of the member that determines the class, or the default value if that member isn't stored.</param>
        protected virtual Type? GetTypeFrom(K? id) => typeof(T);
    }

    /// <summary>Gets the class of each object from a callback. It can return null, for example if the record of a quest no longer exists.</summary>
    public sealed class CallbackDiscriminatorSerializer<T, K>(string key, Func<K?, Type?> callback) : DiscriminatorSerializer<T, K>(key) where T : class
    {
        protected override Type? GetTypeFrom(K? id) => callback(id);
    }

    /// <summary>Finds the class by its name, which each object contains. <typeparamref name="T"/> needs a <see cref="MapSubTypesAttribute"/>.</summary>
    /// <remarks>Reading an object throws an exception if the name is missing or no subclass has it.</remarks>
    public sealed class StringDiscriminatorSerializer<T>(string key) : DiscriminatorSerializer<T, string>(key) where T : class
    {
        static readonly Dictionary<string, Type> Types = ReflectionInitialization.GetSubTypes(typeof(T));

        protected override Type? GetTypeFrom(string? id) => Types[id!];
    }
}
