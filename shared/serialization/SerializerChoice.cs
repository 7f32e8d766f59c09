/*
 * Maps a type to a closed serializer class, without creating an instance of it. SerializerRegistry
 * calls For when it finds no registered serializer, and the first matching rule wins. For arrays
 * and known generic types, Close asks the registry for the serializers of the element or argument
 * types, which can lead back into For.
 */
using System.Reflection;

namespace Corvane;

/// <summary>Chooses the serializer class for a type by its kind and attributes.</summary>
static class SerializerChoice
{
    /// <summary>Returns the serializer class for a type, or null if the type can't be serialized.</summary>
    public static Type? For(Type type, bool warn)
    {
        if (type.IsEnum)
            return typeof(SerializeEnum<>).MakeGenericType(type);
        // Only one-dimensional, zero-based arrays match, so int[,] falls through to the rules
        // below.
        if (type.IsSZArray)
            return Close(type, typeof(SerializeArray<>), warn, type.GetElementType()!);
        if (typeof(ISelfSerializer).IsAssignableFrom(type))
            return typeof(SerializeSelfSerializable<>).MakeGenericType(type);
        if (type.IsConstructedGenericType && ForGeneric(type.GetGenericTypeDefinition()) is { } serializer)
            return Close(type, serializer, warn, type.GetGenericArguments());
        // Tested before SharedSerializableAttribute, so a type with both gets its custom
        // serializer. MakeGenericType needs an open generic class with one type parameter here.
        if (type.GetCustomAttribute<CustomSerializer>() is { } custom)
            return custom.serializerType.MakeGenericType(type);
        // An abstract class doesn't match even with the attribute. It needs a registered
        // serializer, such as a DiscriminatorSerializer.
        if (!type.IsAbstract && type.IsDefined(typeof(SharedSerializableAttribute)))
            return typeof(RegularObjectSerializer<>).MakeGenericType(type);
        if (warn)
            Logger.Current.LogWarning($"Type {type.Name} is not serializable. It should be marked as [SharedSerializable] or [CustomSerializer] " +
                "or implement ISelfSerializer or a custom serializer should be registered for it");
        return null;
    }

    static Type? ForGeneric(Type definition)
    {
        if (definition == typeof(List<>))
            return typeof(SerializeList<>);
        if (definition == typeof(HashSet<>))
            return typeof(SerializeHashSet<>);
        if (definition == typeof(Dictionary<,>))
            return typeof(SerializeDictionary<,>);
        if (definition == typeof(ValueTuple<,>))
            return typeof(SerializeTuple<,>);
        return definition == typeof(ValueTuple<,,>) ? typeof(SerializeTuple<,,>) : null;
    }

    static Type? Close(Type type, Type serializer, bool warn, params Type[] arguments)
    {
        // Get also creates missing serializers. For Dictionary<string, int>, both arguments have
        // one, which gives SerializeDictionary<string, int>.
        if (arguments.All(argument => argument == type || SerializerRegistry.Get(argument, warn) != null))
            return serializer.MakeGenericType(arguments);
        if (warn)
            Logger.Current.LogWarning($"Type {type.FullName} cannot be deserialized because it references non-serializable type");
        return null;
    }
}
