using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A command that reads data from a player's profile on a server. Its public fields are its arguments.</summary>
/// <remarks>The command gets a copy of the profile, so its changes are discarded.</remarks>
[SharedSerializable(SharedSerializableMode.Public), MapSubTypes(typeof(ReadonlyCommand))]
public abstract class ReadonlyCommand
{
    /// <summary>The service name in the route of every command message.</summary>
    public const string SERVICE = "ReadonlyCommand";

    /// <summary>Reads a command from a message. Returns null if the message has no data, or if no command has this name.</summary>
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

    /// <summary>Runs the command on a copy of the player's profile.</summary>
    /// <returns>The serialized result.</returns>
    public abstract Task<IByteBuffer> Perform(ServerProfile profile);
}

/// <summary>A command that returns a <typeparamref name="T"/>.</summary>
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
