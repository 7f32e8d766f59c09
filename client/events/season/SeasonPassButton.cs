using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The button on the main screen that opens the season. Shows the remaining time and the number of finished tasks and available awards.</summary>
public sealed class SeasonPassButton : HudButton<SeasonPass>, ICounter
{
    readonly TimeLabel _timer = new("", Palette.Cocoa, 26);
    readonly Pill _timerPill;
    readonly NotifyCounter _notifyCounter = new();
    readonly Image _icon = Icons.Image("riverLantern", 122);
    readonly ShapeImage _iconBg = new() { TakesPointers = false };

    public SeasonPassButton() : base(new(130, 140))
    {
        _timerPill = new(44, _timer);
        Body.Add(_iconBg.At(4, 0, 122, 122), _icon.At(4, 0), _timerPill.Around(65, 118), _notifyCounter.Around(116, 20));
    }

    /// <summary>Returns true for season points and golden passes, which fly to this button.</summary>
    bool ICounter.IsTarget(ItemStack stack) =>
        stack.itemId != ItemId.None
        && Module.progress is { data: var season }
        && (stack.itemId == season.pointsItem.itemId || stack.itemId == season.goldenPassItem.itemId);

    void IDropTarget.EndFly(ItemStack stack) => DropSystem.GetPunchTween(_icon.Object);

    Vector2 IDropTarget.GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneSeasonPass.CounterUpdated>(_ => UpdateCounter()));
        UpdateCounter();
    }

    protected override void UpdateData()
    {
        IsShown = Module.IsActive;
        if (Module.progress is not { } season)
            return;
        _icon.Sprite = season.data.icon.GetSprite() ?? _icon.Sprite;
        var background = season.data.buttonIconBg;
        bool hasBackground = background != Vector4.One;
        _iconBg.Object.Active = hasBackground;
        _iconBg.Shape = new PlateShape(new(background.X, background.Y, background.Z, background.W), 34);
        _timerPill.Object.Active = !season.completed;
        _timer.Localized(new LTimeLeft(season.endTime, isShort: true));
    }

    void UpdateCounter() => _notifyCounter.SetCounter(GameSceneSeasonPass.Get()?.Counter ?? 0);

    /// <summary>Opens the season's screen. If the season is over, gives the player the remaining awards instead.</summary>
    protected override void Open()
    {
        if (GameSceneSeasonPass.Get() is not { } scene)
            return;
        if (!Module.CanReceiveFinalAwards)
        {
            scene.ShowSeasonPassScreen().Forget();
            return;
        }
        // The button stays hidden until the next change of the season, when UpdateData decides again.
        IsShown = false;
        scene.FinishWithNotify().Forget();
    }
}
