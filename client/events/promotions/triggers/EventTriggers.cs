using Corvane.Shell;
using Corvane.Town;

namespace Corvane.Events;

/// <summary>Reports a trigger whenever a client event of type <typeparamref name="T"/> is raised.</summary>
public abstract class EventTrigger<T> : PromoTrigger where T : EventManager.IEvent
{
    protected EventTrigger(PromoTriggers trigger) => Own(EventManager.Instance.AddHandler<T>(_ => Report(trigger)));
}

/// <summary>Reports that the game has loaded completely.</summary>
public sealed class SessionStart() : EventTrigger<Initialization.Complete>(PromoTriggers.OnSessionStart);

public sealed class SeasonPassStart() : EventTrigger<GameSceneSeasonPass.Started>(PromoTriggers.OnSeasonPassStarted);

public sealed class DefaultDoghouseStartedTrigger() : EventTrigger<GameSceneFarmDog.DoghouseBuildStarted>(PromoTriggers.OnDoghouseBuildStarted);
