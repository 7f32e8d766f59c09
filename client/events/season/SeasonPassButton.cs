using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The way to the season, on the main screen: how long it still takes, and how much there is to take.</summary>
public sealed class SeasonPassButton : ProfileWidget<SeasonPass>
{
    static readonly Lkey Ended = "Over";

    readonly Panel _body;
    readonly TimeLabel _timer = new("", Palette.Cocoa, 26);
    readonly NotifyCounter _notifyCounter = new();
    readonly Image _icon = Icons.Image("riverLantern", 122);

    public SeasonPassButton()
    {
        _body = new() { With = [new TouchArea(), new Button { Clicked = Open }], Rect = { Size = new(130, 140) } };
        _body.Add(_icon.At(4, 0), new Pill(44, _timer).Around(65, 118), _notifyCounter.Around(116, 20));
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [_body];
    }

    /// <summary>What is clicked.</summary>
    public SceneObject Target => _body.Object;

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(Quests.Follow(Invalidate));
    }

    protected override void UpdateData()
    {
        _body.Object.Active = Module.IsActive;
        if (Module.progress is not { } season)
            return;
        _timer.Localized(season.completed ? Ended : new LTimeLeft(season.endTime, isShort: true));
        // What is done and what can be taken.
        int awards = season.completed ? 1 : season.GetAvailableAwards().Count();
        int quests = season.completed ? 0 : season.dailyQuests.quests.Count(state => season.dailyQuests.CanCompleteQuest(state)) + season.GetReadyLongTermQuests().Count();
        _notifyCounter.SetCounter(awards + quests);
    }

    void Open()
    {
        if (GameSceneSeasonPass.Get() is { } scene)
            (Module.CanReceiveFinalAwards ? scene.FinishWithNotify() : scene.ShowSeasonPassScreen()).Forget();
    }
}
