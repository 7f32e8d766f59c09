using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The way to the season, on the main screen: how long it still takes, and how much there is to see to.</summary>
public sealed class SeasonPassButton : ProfileWidget<SeasonPass>, ICounter
{
    readonly Panel _body;
    readonly TimeLabel _timer = new("", Palette.Cocoa, 26);
    readonly Pill _timerPill;
    readonly NotifyCounter _notifyCounter = new();
    readonly Image _icon = Icons.Image("riverLantern", 122);

    public SeasonPassButton()
    {
        _timerPill = new(44, _timer);
        _body = new() { With = [new TouchArea(), new Button { Clicked = Open }], Rect = { Size = new(130, 140) } };
        _body.Add(_icon.At(4, 0), _timerPill.Around(65, 118), _notifyCounter.Around(116, 20));
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [_body];
    }

    /// <summary>What is clicked.</summary>
    public SceneObject Target => _body.Object;

    /// <summary>Points and tickets that come while the season's own window is closed.</summary>
    bool ICounter.IsTarget(ItemStack stack) =>
        stack.itemId != ItemId.None && Module.progress is { data: var season } && (stack.itemId == season.pointsItem.itemId || stack.itemId == season.goldenPassItem.itemId);

    void IDropTarget.EndFly(ItemStack stack) => DropSystem.GetPunchTween(_icon.Object);

    Vector2 IDropTarget.GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameSceneSeasonPass.Get() is not { } scene)
            return;
        OwnWhileEnabled(scene.OnCounterUpdated.Follow(UpdateCounter));
        UpdateCounter();
    }

    protected override void UpdateData()
    {
        _body.Object.Active = Module.IsActive;
        if (Module.progress is not { } season)
            return;
        var look = season.data.buttonIconBg;
        _icon.Sprite = season.data.icon.GetSprite() ?? _icon.Sprite;
        _timerPill.Color = new(look.X, look.Y, look.Z, look.W);
        _timerPill.Object.Active = !season.completed;
        _timer.Localized(new LTimeLeft(season.endTime, isShort: true));
    }

    void UpdateCounter() => _notifyCounter.SetCounter(GameSceneSeasonPass.Get()?.Counter ?? 0);

    /// <summary>A season that is over gives what it still owes.</summary>
    void Open()
    {
        if (GameSceneSeasonPass.Get() is not { } scene)
            return;
        if (!Module.CanReceiveFinalAwards)
        {
            scene.ShowSeasonPassScreen().Forget();
            return;
        }
        _body.Object.Active = false;
        scene.FinishWithNotify().Forget();
    }
}
