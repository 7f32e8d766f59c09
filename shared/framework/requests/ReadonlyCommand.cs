using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// Reads data out of a player's profile on a server. It runs on a copy, so nothing that it touches is kept. Its public
/// fields are its arguments.
/// </summary>
[SharedSerializable(SharedSerializableMode.Public), MapSubTypes(typeof(ReadonlyCommand))]
public abstract class ReadonlyCommand
{
    /// <summary>The service name of every command message.</summary>
    public const string SERVICE = "ReadonlyCommand";

    /// <summary>The command of a message, and its name; none when the name is not known.</summary>
    public static ReadonlyCommand? FromMessage(SharedMessage message, out string? name)
    {
        name = message.Route?.Method;
        if (name == null || message.Data == null || ReflectionInitialization.GetSubType(typeof(ReadonlyCommand), name) is not { } type)
            return null;
        return Serialization.Deserialize(message.Data.ToByteBuffer(), type) as ReadonlyCommand;
    }

    public SharedMessage ToMessage() => new()
    {
        Route = new("-", SERVICE, null, ReflectionInitialization.GetTypeName(GetType())),
        Data = Serialization.Serialize(this).ToByteArray(),
    };

    /// <returns>The result in its stored form.</returns>
    public abstract Task<IByteBuffer> Perform(ServerProfile profile);
}

/// <summary>A command that answers with <typeparamref name="T"/>.</summary>
public abstract class ReadonlyCommand<T> : ReadonlyCommand where T : class
{
    protected abstract void Process(ServerProfile profile, T result);

    public sealed override Task<IByteBuffer> Perform(ServerProfile profile)
    {
        var result = New<T>.Create();
        Process(profile, result);
        return Task.FromResult(Serialization.Serialize(result));
    }
}
