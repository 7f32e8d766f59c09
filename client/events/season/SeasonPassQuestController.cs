namespace Corvane.Events;

/// <summary>Requests new tasks of the season when they are due.</summary>
public abstract class SeasonPassQuestController : SeasonPassBaseController
{
    readonly NestedLock _updating = new();
    Timer? _updateQuestsTimer;

    /// <summary>Requests new tasks if they are due. Otherwise, sets a timer that calls this method again when they are.</summary>
    public override void Start()
    {
        if (SeasonPass.InstanceReadonly is not { IsActiveNotCompleted: true } module)
            return;
        if (CanUpdate(module))
            UpdateQuests(module).Forget();
        else
            UpdateTimer();
    }

    public override void Finish() => _updateQuestsTimer?.Stop();

    /// <summary>Returns whether new tasks are due.</summary>
    protected abstract bool CanUpdate(SeasonPass module);

    /// <summary>Returns the time at which the next tasks are due, or <see cref="Timestamp.Null"/> if there won't be any.</summary>
    protected abstract Timestamp GetQuestUpdateTime(SeasonPassProgress season);

    protected abstract Task RequestUpdateQuest();

    async Task UpdateQuests(SeasonPass module)
    {
        // When the season's time is over, the server refuses the request, and a refused request restarts the game.
        if (module.CanBeCompleted || _updating.Locked)
            return;
        using (_updating.Lock())
            await RequestUpdateQuest();
        // If the season has ended during the request, the timer does no harm, because Start then does nothing.
        UpdateTimer();
    }

    void UpdateTimer()
    {
        var next = SeasonPass.InstanceReadonly?.progress is { } season ? GetQuestUpdateTime(season) : Timestamp.Null;
        Timer.SetTimeout(ref _updateQuestsTimer, Start, next.IsNull ? null : next);
    }
}

/// <summary>Requests the new daily tasks at midnight.</summary>
public sealed class SeasonPassDailyQuestController : SeasonPassQuestController
{
    protected override bool CanUpdate(SeasonPass module) => module.progress!.CanUpdateDailyQuests(GameTime.timezone);

    protected override Timestamp GetQuestUpdateTime(SeasonPassProgress season) => season.GetDailyQuestsUpdateTime(GameTime.timezone);

    protected override async Task RequestUpdateQuest() => await new SeasonPass.UpdateDailyQuests { timezone = GameTime.timezone };
}

/// <summary>Requests new long-term tasks, usually once a week.</summary>
public sealed class SeasonPassLongTermQuestController : SeasonPassQuestController
{
    protected override bool CanUpdate(SeasonPass module) => module.CanStartLongTermQuests;

    protected override Timestamp GetQuestUpdateTime(SeasonPassProgress season) => season.NextLongTermQuestStartTime;

    protected override async Task RequestUpdateQuest() => await new SeasonPass.UpdateLongTermQuests();
}
