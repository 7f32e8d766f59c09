namespace Corvane.Events;

/// <summary>Requests new tasks of the season when they are due.</summary>
public abstract class SeasonPassQuestController : SeasonPassBaseController
{
    readonly NestedLock _updating = new();
    Timer? _updateQuestsTimer;

    public override void Start() => UpdateQuests().Forget();

    public override void Finish() => _updateQuestsTimer?.Stop();

    /// <summary>Returns whether the next tasks are due.</summary>
    protected abstract bool CanUpdate(SeasonPass module);

    /// <summary>Returns the time at which the next tasks are due, or <see cref="Timestamp.Null"/> if there won't be any.</summary>
    protected abstract Timestamp GetQuestUpdateTime(SeasonPassProgress season);

    protected abstract Task RequestUpdateQuest();

    /// <summary>Requests the next tasks if they are due. A timer calls this method again when the following ones are due.</summary>
    async Task UpdateQuests()
    {
        if (SeasonPass.InstanceReadonly is not { IsActiveNotCompleted: true } module)
            return;
        if (CanUpdate(module))
        {
            // When the season's time is over, the server refuses the request.
            if (_updating.Locked || module.CanBeCompleted)
                return;
            using (_updating.Lock())
                await RequestUpdateQuest();
        }
        // If the season has ended during the request, the timer does no harm, because this method then does nothing.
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
