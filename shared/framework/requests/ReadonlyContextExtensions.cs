namespace Corvane;

public static class ReadonlyContextExtensions
{
    /// <summary>Runs a command on a player's profile and returns its result.</summary>
    public static async Task<T?> Handle<T>(this IPlayerReadonlyContext context, ReadonlyCommand<T> command) where T : class
    {
        var result = await context.Handle(command.ToMessage(), seed: 0);
        return Serialization.Deserialize<T>(result.Message.Data!.ToByteBuffer());
    }
}
