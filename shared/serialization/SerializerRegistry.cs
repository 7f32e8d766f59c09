using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>
/// The serializers of all types, each made when it is first asked for.
/// <para>
/// Serializers refer to one another in circles, so a new one must be found by those that it needs before it is done.
/// Only the thread that makes them sees them until then. No lock is held meanwhile: a type's static initialiser may
/// register a serializer, and two threads that each held what the other waits for would never end.
/// </para>
/// </summary>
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

    /// <summary>Whether this thread is making serializers, so that what it finds may not be done.</summary>
    public static bool IsMaking => s_unfinished != null;

    public static ISerializer? Get(Type type, bool warn)
    {
        if (Find(type) is { } known)
            return known;

        // The type may register a serializer of its own.
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        if (Find(type) is { } registered)
            return registered;

        // Choosing makes the serializers of the type's arguments, which may have needed this one.
        return SerializerChoice.For(type, warn) is { } serializerClass ? Find(type) ?? Make(type, serializerClass) : null;
    }

    public static void Add<T>(Serializer<T> serializer)
    {
        if (s_unfinished != null)
            s_unfinished[typeof(T)] = serializer;
        else
            lock (Finished)
                Finished[typeof(T)] = serializer;
    }

    /// <summary>
    /// Runs the step of a serializer's constructor that looks for others, which may need this one. A serializer that
    /// is made by hand takes its type's place from here on.
    /// </summary>
    public static TResult WhileMaking<T, TResult>(Serializer<T> serializer, Func<TResult> step)
    {
        if (s_unfinished?.GetValueOrDefault(typeof(T)) == serializer)
            return step();
        TResult result = default!;
        Make(typeof(T), serializer, () => result = step());
        return result;
    }

    static ISerializer? Make(Type type, Type serializerClass)
    {
        var serializer = (ISerializer)RuntimeHelpers.GetUninitializedObject(serializerClass);
        var constructor = serializerClass.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
        if (constructor == null)
            Logger.Current.LogError($"Serializer {serializerClass.Name} does not have default constructor");
        Make(type, serializer, () => constructor?.Invoke(serializer, BindingFlags.DoNotWrapExceptions, null, null, null));
        return Find(type);
    }

    /// <summary>All that was begun along with the first serializer is shown to the other threads together, or dropped with it.</summary>
    static void Make(Type type, ISerializer serializer, Action construct)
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
