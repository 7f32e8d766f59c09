namespace Corvane;

/// <summary>A task that counts events of a type.</summary>
public interface IQuestStepCaptureEvent<T> where T : IServerEvent
{
    /// <returns>Whether the event counted.</returns>
    bool Capture(T data, QuestStepProgress progress);
}

/// <summary>The events that some kind of task counts, known once for each type: most events are none of them.</summary>
static class CountedEvent<T> where T : IServerEvent
{
    public static readonly bool Exists = CountedEvents.Types.Contains(typeof(T));
}

static class CountedEvents
{
    public static readonly HashSet<Type> Types = [
        .. from type in typeof(QuestStep).Assembly.GetTypes()
           where type.IsSubclassOf(typeof(QuestStep))
           from contract in type.GetInterfaces()
           where contract.IsGenericType && contract.GetGenericTypeDefinition() == typeof(IQuestStepCaptureEvent<>)
           select contract.GetGenericArguments()[0]];
}
