namespace Corvane.Modules;

// Lets the tasks of running quests count what the player does.
public sealed partial class Quests : IAllEventsObserver
{
    /// <summary>Passes an event to the tasks that count events of its type. Must be fast, because it runs for every event.</summary>
    void IAllEventsObserver.Event<T>(T data, out bool changed)
    {
        changed = false;
        if (!CountedEvent<T>.Exists)
            return;
        foreach (var (_, quest) in progress)
            foreach (var step in quest.data.elements)
                if (step is IQuestStepCaptureEvent<T> counting)
                    changed |= TryCount(quest, step, counting, data);
    }

    /// <summary>Lets a task count an event. Returns whether this has changed the task's progress.</summary>
    /// <param name="counting">The same task as <paramref name="step"/>, as a counter of this type of event.</param>
    static bool TryCount<T>(QuestProgress quest, QuestStep step, IQuestStepCaptureEvent<T> counting, T data) where T : IServerEvent
    {
        var counted = quest.GetCountingStep(step);
        // Quests of the season stop when they are done, and its daily quests also when the next ones start.
        if (counted.IsDisabled || counted.CanComplete || !SeasonPass.InstanceReadonly.CanUpdateQuestProgress(quest))
            return false;
        bool hasCounted = counting.Capture(data, counted);
        if (hasCounted)
            quest.Store(counted);
        return hasCounted;
    }
}
