using System.Reflection;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Writes and reads one stored member of a type.</summary>
/// <remarks>
/// Reading a document into an existing object also reports whether the object has changed, so that the game can update what depends on it. Reporting
/// a change that didn't happen is harmless, but missing one isn't.
/// </remarks>
abstract class SerializationField<T>(string name)
{
    /// <summary>The name of the member, in the code as well as in documents.</summary>
    public readonly string name = name;

    /// <summary>Writes the member. An empty value is left out, unless <paramref name="always"/> is true.</summary>
    public abstract void Serialize(BsonWriter writer, ref T target, bool always);

    /// <summary>Reads the member. The reader must be positioned at its value.</summary>
    /// <param name="changed">Set to true if the member may have changed. Otherwise left as it was.</param>
    public abstract void Deserialize(BsonReader reader, ref T target, ref bool changed);

    /// <summary>Sets the member to its empty value without reporting a change. Called if the document lacks the member.</summary>
    public abstract void Reset(ref T target);

    public override string ToString() => name;

    public static SerializationField<T> Create(MemberInfo member, Type type, ISerializer serializer) =>
        (SerializationField<T>)Activator.CreateInstance(typeof(SerializationField<,>).MakeGenericType(typeof(T), type), member, serializer)!;
}

/// <summary>A stored member whose type is known, so that its values aren't boxed.</summary>
sealed class SerializationField<T, TMember>(MemberInfo member, Serializer<TMember> serializer) : SerializationField<T>(member.Name)
{
    /// <summary>Whether the member is a text, or a value such as a number, and not an object or a list.</summary>
    static readonly bool IsPlainValue = typeof(TMember).IsValueType || typeof(TMember) == typeof(string);

    /// <summary>Whether a value is compared with the old one before it is set. For structs without a comparison of their own, setting is faster.</summary>
    static readonly bool IsCompared =
        !typeof(TMember).IsValueType || typeof(TMember).IsEnum || typeof(TMember).IsAssignableTo(typeof(IEquatable<TMember>));

    readonly Getter<T, TMember> _get = MemberAccess.Getter<T, TMember>(member);

    /// <summary>Null for a property that can't be set.</summary>
    readonly Setter<T, TMember>? _set = MemberAccess.Setter<T, TMember>(member);

    public override void Serialize(BsonWriter writer, ref T target, bool always)
    {
        var value = _get(ref target);
        if (!always && !serializer.ShouldSerialize(value))
            return;
        writer.WriteName(name);
        serializer.Serialize(writer, value);
    }

    public override void Deserialize(BsonReader reader, ref T target, ref bool changed)
    {
        var old = _get(ref target);
        // Objects and lists are usually updated and returned, and report their own changes.
        var value = serializer.Deserialize(reader, old, ref changed);
        changed |= CountsAsChange(old, value);
        // Avoids a warning about a read-only property whose value stays the same.
        bool isSameValue = IsCompared && EqualityComparer<TMember>.Default.Equals(value, old);
        if (!isSameValue)
            Set(ref target, value!);
    }

    public override void Reset(ref T target)
    {
        // Only saves time: most numbers and texts that a document lacks are already empty.
        if (IsPlainValue && !serializer.ShouldSerialize(_get(ref target)))
            return;
        // From this reader, each serializer reads its empty value, such as 0 or a list without elements.
        bool ignored = true;
        Deserialize(NullBsonReader.Instance, ref target, ref ignored);
    }

    /// <summary>Returns whether a value that was read counts as a change. A plain value always does, even if it is the same as before.</summary>
    /// <remarks>
    /// Empty members are left out of documents. If an order's reward becomes empty while its price stays the same, the document contains only the price.
    /// <see cref="Reset"/> then clears the reward without reporting a change, so reading the price must report one.
    /// </remarks>
    static bool CountsAsChange(TMember? old, TMember? value) => IsPlainValue && value != null || !ReferenceEquals(value, old);

    void Set(ref T target, TMember value)
    {
        if (_set != null)
            _set(ref target, value);
        else
            Logger.Current.LogWarning($"Unable to set read-only property {name} while deserializing {typeof(T).FullName}");
    }
}
