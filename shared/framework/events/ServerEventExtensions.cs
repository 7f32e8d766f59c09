namespace Corvane;

public static class ServerEventExtensions
{
    /// <summary>Whether one of the events is a <typeparamref name="T"/>.</summary>
    public static bool HasEvent<T>(this IEnumerable<IServerEvent> events) => events.Any(data => data is T);
}
