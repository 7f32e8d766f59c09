using System.Reflection;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>One stored member of a type: writes it, or leaves it out, and reads it back.</summary>
abstract class SerializationField<T>(string name)
{
    /// <summary>The name in the code is the name in the document.</summary>
    public readonly string name = name;

    /// <summary>Leaves out what holds nothing, unless <paramref name="always"/> is set.</summary>
    public abstract void Serialize(BsonWriter writer, ref T target, bool always);

    public abstract void Deserialize(BsonReader reader, ref T target, ref bool changed);

    /// <summary>Gives a member that a document lacks its empty value. That never counts as a change.</summary>
    public abstract void Reset(ref T target);

    public override string ToString() => name;

    public static SerializationField<T> Create(MemberInfo member, Type type, ISerializer serializer) =>
        (SerializationField<T>)Activator.CreateInstance(typeof(SerializationField<,>).MakeGenericType(typeof(T), type), member, serializer)!;
}

/// <summary>A stored member whose type is known, so that its values are never boxed.</summary>
sealed class SerializationField<T, TMember>(MemberInfo member, Serializer<TMember> serializer) : SerializationField<T>(member.Name)
{
    /// <summary>
    /// A member counts as changed when the document brings a new object for it. That is always so for values, strings
    /// and bytes, even equal ones; listeners of single keys rely on it.
    /// </summary>
    static readonly bool IsAlwaysNew = typeof(TMember).IsValueType || typeof(TMember) == typeof(string) || typeof(TMember) == typeof(byte[]);

    /// <summary>Missing lists and bytes read as empty ones, so null is not what they are reset to.</summary>
    static readonly bool IsLeftOutWhenEmpty = typeof(TMember).IsValueType || typeof(TMember) == typeof(string);

    /// <summary>Comparing values that don't bring their own comparison takes longer than storing them again.</summary>
    static readonly bool IsCompared = !typeof(TMember).IsValueType || typeof(TMember).IsEnum || typeof(TMember).IsAssignableTo(typeof(IEquatable<TMember>));

    readonly Getter<T, TMember> _get = MemberAccess.Getter<T, TMember>(member);
    readonly Setter<T, TMember>? _set = MemberAccess.Setter<T, TMember>(member);

    public override void Serialize(BsonWriter writer, ref T target, bool always)
    {
        var value = _get(ref target);
        if (!always && !serializer.ShouldSerialize(value))
            return;
        writer.WriteName(name);
        serializer.Serialize(writer, value);
    }

    public override void Reset(ref T target)
    {
        if (IsLeftOutWhenEmpty && !serializer.ShouldSerialize(_get(ref target)))
            return;
        bool changed = true;
        Deserialize(NullBsonReader.Instance, ref target, ref changed);
    }

    public override void Deserialize(BsonReader reader, ref T target, ref bool changed)
    {
        var old = _get(ref target);
        var value = serializer.Deserialize(reader, old, ref changed);
        changed |= value != null && IsAlwaysNew || !typeof(TMember).IsValueType && !ReferenceEquals(value, old);
        if (IsCompared && EqualityComparer<TMember>.Default.Equals(value, old))
            return;
        if (_set != null)
            _set(ref target, value!);
        else
            Logger.Current.LogWarning($"Unable to set read-only property {name} while deserializing {typeof(T).FullName}");
    }
}
