using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>The serializers of all types. Each is created when it is needed for the first time.</summary>
/// <remarks>
/// <para>
/// Serializers can refer to each other in circles. The thread that creates them can therefore find serializers that are
/// still incomplete. Other threads find only complete ones.
/// </para>
/// <para>
/// No lock is held while serializers are created. Static initializers of types can register serializers, so two
/// threads could otherwise wait for each other forever.
/// </para>
/// </remarks>
static class SerializerRegistry
{
    static readonly Dictionary<Type, ISerializer> Finished = [];

    [ThreadStatic]
    static Dictionary<Type, ISerializer>? s_unfinished;

    static SerializerRegistry()
    {
        Add(new SerializeSbyte());
        Add(new SerializeByte());
        Add(new SerializeInt());
        Add(new SerializeInt16());
        Add(new SerializeUint());
        Add(new SerializeLong());
        Add(new SerializeUlong());
        Add(new SerializeBool());
        Add(new SerializeString());
        Add(new SerializeFloat());
        Add(new SerializeDouble());
        Add(new SerializeByteArray());
        Add(new SerializeByteBuffer());
        Add(new RegularObjectSerializer<Vector2>());
        Add(new RegularObjectSerializer<Vector3>());
        Add(new SerializeObjectId());
        Add(new SerializeBsonValue());
        Add(new SerializeBsonDocument());
    }

    /// <summary>Whether the current thread is creating serializers, so that the serializers that it finds may be incomplete.</summary>
    public static bool IsCreating => s_unfinished != null;

    public static ISerializer? Get(Type type, bool warn)
    {
        if (Find(type) is { } known)
            return known;

        // The static initializer of the type may register a serializer.
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        if (Find(type) is { } registered)
            return registered;

        // Search again: SerializerChoice creates the serializers of the type arguments, and they may have created this one.
        return SerializerChoice.For(type, warn) is { } serializerClass ? Find(type) ?? Create(type, serializerClass) : null;
    }

    public static void Add<T>(Serializer<T> serializer)
    {
        if (s_unfinished != null)
            s_unfinished[typeof(T)] = serializer;
        else
            lock (Finished)
                Finished[typeof(T)] = serializer;
    }

    /// <summary>Runs the step of a serializer's constructor that looks up other serializers.</summary>
    /// <remarks>The others may need the new serializer in turn, so it is registered before the step runs.</remarks>
    public static TResult WhileCreating<T, TResult>(Serializer<T> serializer, Func<TResult> step)
    {
        if (s_unfinished?.GetValueOrDefault(typeof(T)) == serializer)
            return step();
        TResult result = default!;
        Create(typeof(T), serializer, () => result = step());
        return result;
    }

    static ISerializer? Create(Type type, Type serializerClass)
    {
        var serializer = (ISerializer)RuntimeHelpers.GetUninitializedObject(serializerClass);
        var constructor = serializerClass.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
        if (constructor == null)
            Logger.Current.LogError($"Serializer {serializerClass.Name} does not have default constructor");
        Create(type, serializer, () => constructor?.Invoke(serializer, BindingFlags.DoNotWrapExceptions, null, null, null));
        return Find(type);
    }

    /// <summary>
    /// Constructs a serializer and all others that it needs. Other threads can find them when all are complete. If one
    /// fails, all are dropped.
    /// </summary>
    static void Create(Type type, ISerializer serializer, Action construct)
    {
        bool isFirst = s_unfinished == null;
        s_unfinished ??= [];
        s_unfinished[type] = serializer;
        try
        {
            construct();
            if (isFirst)
                Publish(s_unfinished);
        }
        finally
        {
            if (isFirst)
                s_unfinished = null;
        }
    }

    static void Publish(Dictionary<Type, ISerializer> serializers)
    {
        lock (Finished)
            foreach (var (type, serializer) in serializers)
                Finished[type] = serializer;
    }

    static ISerializer? Find(Type type)
    {
        if (s_unfinished?.GetValueOrDefault(type) is { } unfinished)
            return unfinished;
        lock (Finished)
            return Finished.GetValueOrDefault(type);
    }
}
