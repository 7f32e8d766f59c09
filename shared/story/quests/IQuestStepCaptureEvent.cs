namespace Corvane;

/// <summary>Implemented by tasks that count events of the type <typeparamref name="T"/>.</summary>
public interface IQuestStepCaptureEvent<T> where T : IServerEvent
{
    /// <returns>Whether the event counted.</returns>
    bool Capture(T data, QuestStepProgress progress);
}

/// <summary>Whether any kind of task counts events of this type. Cached for each type, because most events don't concern quests.</summary>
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
