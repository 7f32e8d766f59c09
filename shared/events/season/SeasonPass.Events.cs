namespace Corvane.Modules;

// The server events that this module observes and raises.
public sealed partial class SeasonPass
{
    /// <summary>Completes stages when the player receives points, and activates perks when the player receives the golden pass.</summary>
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

    /// <summary>Removes the season's unfinished quests about an event when the event ends.</summary>
    bool IServerEventObserver<PromoProgress.CompleteEvent>.Event(PromoProgress.CompleteEvent data) =>
        progress is { completed: false } season && data.progress is TLEEventPromoProgress race && season.dailyQuests.TryRemoveEventQuests(race);

    /// <summary>Adjusts the season's end at the start of a session, because operators may have moved it since the last one.</summary>
    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data) =>
        Task.FromResult(progress?.OnNewSession() ?? false);

    /// <summary>Raised when a season is being closed. Its progress and golden pass still exist at that moment.</summary>
    public readonly record struct SeasonFinishedEvent : IServerEvent;
}
