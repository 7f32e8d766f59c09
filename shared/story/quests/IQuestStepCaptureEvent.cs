namespace Corvane;

/// <summary>Implemented by tasks that count events of the type <typeparamref name="T"/>.</summary>
public interface IQuestStepCaptureEvent<T> where T : IServerEvent
{
    /// <summary>Counts an event if it concerns the task.</summary>
    /// <returns>Whether the event was counted.</returns>
    bool Capture(T data, QuestStepProgress progress);
}

/// <summary>Caches whether any kind of task counts events of the type <typeparamref name="T"/>. Most events don't concern quests.</summary>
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
