namespace Corvane.Modules;

// What a season tells the other modules, and what it hears from them.
public sealed partial class SeasonPass
{
    /// <summary>Points light the next stages, and a golden pass opens the perks of those that are done.</summary>
    bool IServerEventObserver<Inventory.Transaction>.Event(Inventory.Transaction data)
    {
        if (progress is not { } season || data.Stack.stackType != StackType.SpecialItem)
            return false;
        if (data.Stack.itemId == season.data.pointsItem.itemId)
        {
            if (!season.TryUpdateStage())
                return false;
            season.TryAwardPerks();
            return true;
        }
        return data.Stack.itemId == season.data.goldenPassItem.itemId && season.TryAwardPerks();
    }

    /// <summary>Tasks of an event go with it.</summary>
    bool IServerEventObserver<PromoProgress.CompleteEvent>.Event(PromoProgress.CompleteEvent data) =>
        progress is { completed: false } season && data.progress is TLEEventPromoProgress race && season.dailyQuests.TryRemoveEventQuests(race);

    /// <summary>Operators may have moved the season meanwhile.</summary>
    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data) =>
        Task.FromResult(progress?.OnNewSession() ?? false);

    /// <summary>A season ends, and its perks will go.</summary>
    public readonly record struct SeasonFinishedEvent : IServerEvent;
}
