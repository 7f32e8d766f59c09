using System.Reflection;
using System.Runtime.CompilerServices;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores an object as a document with its members. Empty values (0, false, null) are left out.</summary>
/// <remarks>When a document is read, members that it lacks are reset, so that the result equals the original.</remarks>
public class RegularObjectSerializer<T> : Serializer<T>
{
    /// <summary>The maximum number of members of a type. One 64-bit number records which of them a document contains.</summary>
    const int MaxMembers = 64;

    readonly SerializationField<T>[] _members;
    readonly MemberNameDecoder.Name[] _names;
    readonly bool _canHaveExtraFields;

    public RegularObjectSerializer()
    {
        var mark = typeof(T).GetCustomAttribute<SharedSerializableAttribute>();
        _canHaveExtraFields = mark?.extraFields ?? false;
        bool publicSet = typeof(T).IsValueType || (mark?.publicSet ?? false);
        _members = SerializerRegistry.WhileCreating(this, () => FindMembers(publicSet));
        if (_members.Length > MaxMembers)
            throw new NotSupportedException("RegularObjectSerializer does not support objects with >64 serializable members");

        _names = [.. _members.Select(member => new MemberNameDecoder.Name(member.name))];
    }

    public override void Serialize(BsonWriter writer, T? value)
    {
        if (value == null)
        {
            writer.WriteNull();
            return;
        }
        if (!typeof(T).IsValueType && value.GetType() != typeof(T))
            throw new NotSupportedException($"Trying to serialize object of type {value.GetType().Name} as {typeof(T).Name}. " +
                "This is not supported by regular object serializer.");

        bool always = SerializeContext.Context.serializeAllField;
        writer.WriteStartDocument();
        foreach (var member in _members)
            member.Serialize(writer, ref value, always);
        writer.WriteEndDocument();
    }

    public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
    {
        if (!reader.StartObject())
            return default;

        // Types that contain themselves can be nested to any depth. An exception is better than a stack overflow, which ends the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var target = current ?? New<T>.Create();
        ulong seen = 0;
        bool anyChanged = false;
        var names = new MemberNameDecoder(_names);
        while (!reader.EndObject())
        {
            string name = reader.ReadName(names);
            int index = names.Found;
            if (index < 0)
            {
                SkipExtraField(reader, name);
                continue;
            }
            bool memberChanged = changed;
            _members[index].Deserialize(reader, ref target, ref memberChanged);
            seen |= 1ul << index;
            anyChanged |= memberChanged;
        }
        for (int i = 0; i < _members.Length; i++)
            if ((seen & 1ul << i) == 0)
                _members[i].Reset(ref target);
        changed |= anyChanged;
        return target;
    }

    void SkipExtraField(BsonReader reader, string name)
    {
        if (!_canHaveExtraFields)
            Logger.Current.LogWarning($"Serialized data for {typeof(T).Name} contains extra data with key {name}");
        reader.SkipValue();
    }

    /// <summary>Returns the stored members of the type. Members whose type has no serializer are left out, after a warning.</summary>
    static SerializationField<T>[] FindMembers(bool publicSet)
    {
        var members = new List<SerializationField<T>>();
        foreach (var member in StoredMembers.Of(typeof(T)))
        {
            var type = StoredMembers.TypeOf(member);
            if ((member.IsDefined(typeof(DeadlineAttribute)) ? new SerializeDeadline() : Serialization.GetSerializer(type, warn: true)) is not { } serializer)
                continue;
            members.Add(SerializationField<T>.Create(member, type, serializer));
            if (!publicSet)
                WarnOfPublicSetter(member);
        }
        return [.. members];
    }

    static void WarnOfPublicSetter(MemberInfo member)
    {
        if (member is PropertyInfo { SetMethod.IsPublic: true })
            Logger.Current.LogWarning($"Property {member.Name} in type {typeof(T).Name} should have non-public setter");
        else if (member is FieldInfo { IsPublic: true, IsInitOnly: false })
            Logger.Current.LogWarning($"Field {member.Name} in type {typeof(T).Name} should be readonly or non-public " +
                "(or the type itself should be value-type)");
    }
}
