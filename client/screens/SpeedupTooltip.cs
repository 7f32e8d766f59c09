using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Over something that takes time: how long it still takes, and the button that ends the wait. Closes when something else is pressed.</summary>
public sealed class SpeedupTooltip : EntityTooltip
{
    readonly Func<(Timestamp Finish, Duration Whole)?> _progress;
    readonly ISpeedable? _speedup;
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(260, 40) } };
    readonly BlockButton _button = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, Rect = { Size = new(260, 70) } };
    readonly Bubble _bubble;
    readonly ProgressBar _time;

    SpeedupTooltip(string icon, LString name, Func<(Timestamp, Duration)?> progress, ISpeedable? speedup)
    {
        (_progress, _speedup) = (progress, speedup);
        _time = new(_bar, ProgressBarFormat.Countdown);
        var title = new Panel { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [Icons.Inline(icon, 64), Lettering.Plain("", 30).Localized(name)] };
        _bubble = new Bubble(title, _bar, _button) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 26) } };
        Children = [_bubble];
        _button.Object.Active = speedup != null;
        _button.Clicked = Speedup;
    }

    public override bool AutoHide => true;

    public override bool DestroyOnClose => true;

    /// <param name="entity">What it stands over.</param>
    /// <param name="height">How high above its place.</param>
    /// <param name="icon">The picture of what is being made.</param>
    /// <param name="name">What is being made.</param>
    /// <param name="progress">When it ends and how long it takes in all; null when it is done.</param>
    /// <param name="speedup">Ends it for cash; null when it can't be ended.</param>
    public static void Show(EntityBehaviour entity, float height, string icon, LString name, Func<(Timestamp, Duration)?> progress, ISpeedable? speedup)
    {
        var tooltip = new SpeedupTooltip(icon, name, progress, speedup);
        entity.ui.AddUI(tooltip, height, tooltip._bubble);
        tooltip.Show(entity).Forget();
        tooltip.Pop();
    }

    protected override void OnEnable()
    {
        var clock = VornSchedule.Instance;
        clock.TimestampChange += Refresh;
        OwnWhileEnabled(() => clock.TimestampChange -= Refresh);
        Refresh();
    }

    void Refresh()
    {
        if (_progress() is not { Finish: { Passed: false } finish } progress)
        {
            Close();
            return;
        }
        _time.SetProgress(TimeRange.FromEnd(finish, progress.Whole));
        if (_speedup != null)
            _button.Price = $"{_speedup.GetSpeedupCost()}";
    }

    void Speedup() => TrySpeedup().Forget();

    async Task TrySpeedup()
    {
        if (_progress() is not { Finish.Passed: false } || !_button.Interactable)
            return;
        _button.Interactable = false;
        try
        {
            if (await _speedup!.DoSpeedup())
                SoundConfig.C.buySpeedup.PlayOnceInUI();
            else
            {
                _button.Refuse();
                SoundConfig.C.notPossible.PlayOnceInUI();
            }
        }
        finally
        {
            _button.Interactable = true;
        }
        if (!IsDestroyed)
            Refresh();
    }
}
