using Corvane.Gui;
using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>A service that works in the background while a season is running.</summary>
public abstract class SeasonPassBaseController
{
    public abstract void Start();

    public abstract void Finish();
}

/// <summary>Requests new daily or long-term tasks when they are due.</summary>
public abstract class SeasonPassQuestController : SeasonPassBaseController
{
    readonly NestedLock _updating = new();
    Timer? _updateQuestsTimer;

    public override void Start()
    {
        if (SeasonPass.InstanceReadonly is not { IsActiveNotCompleted: true } module)
            return;
        if (CanUpdate(module))
            UpdateQuests().Forget();
        else
            UpdateTimer();
    }

    public override void Finish() => _updateQuestsTimer?.Stop();

    protected abstract bool CanUpdate(SeasonPass module);

    /// <summary>Returns the time at which the next tasks can be requested, or <see cref="Timestamp.Null"/> if there won't be any.</summary>
    protected abstract Timestamp GetQuestUpdateTime(SeasonPassProgress season);

    protected abstract Task RequestUpdateQuest();

    async Task UpdateQuests()
    {
        if (_updating.Locked || SeasonPass.InstanceReadonly.CanBeCompleted)
            return;
        using (_updating.Lock())
            await RequestUpdateQuest();
        UpdateTimer();
    }

    void UpdateTimer()
    {
        _updateQuestsTimer?.Stop();
        if (SeasonPass.InstanceReadonly?.progress is { } season && GetQuestUpdateTime(season) is { IsNull: false } next)
            _updateQuestsTimer = Timer.SetTimeout(Start, next);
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

/// <summary>Advertises the golden pass on screens where one of its perks would help. The season's record lists these screens.</summary>
public sealed class SeasonPassBuyPointController : SeasonPassBaseController
{
    Action? _undo;

    public override void Start()
    {
        Finish();
        _undo = EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(opened => OnScreenOpen(opened.screen))
            + EventManager.Instance.AddHandler<ScreenController.ScreenClose>(_ => SeasonPassBuyPointPopup.Instance.Hide());
    }

    public override void Finish() => Utils.Take(ref _undo)?.Invoke();

    static void OnScreenOpen(UIScreen screen)
    {
        if (SeasonPass.InstanceReadonly?.progress is not { completed: false, HasGoldenPass: false } season
            || screen.screenType is ScreenType.Default or ScreenType.Skin)
            return;
        var mention = Array.Find(season.data.buyPointsData, data => data.screenType == screen.screenType);
        if (mention != null
            && (mention.perkType == PerkType.None
                || season.data.awardsData.GetPerkFirstStage(mention.perkType) is >= 0 and var stage && stage <= season.lastCompletedStage))
            SeasonPassBuyPointPopup.Instance.Show(mention, screen);
    }
}
