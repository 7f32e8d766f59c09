using Corvane.Farm;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Shows the progress of a crop on which the player has used compost, and which part of the progress is due to the compost.</summary>
/// <remarks>While an <see cref="IWorldTool"/> is active, presses pass through the tooltip, so that they reach the crops.</remarks>
public sealed class SpeedupProgressTooltip : ClickableEntityTooltip, IPointerFilter
{
    readonly RecipeHostSingle _host;
    readonly Duration _speedup;
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(260, 40) } };
    int _count = 1;
    Tween? _tween;

    SpeedupProgressTooltip(RecipeHostSingle host, Duration speedup)
    {
        (_host, _speedup) = (host, speedup);
        Children = [new Bubble(_bar) { TailLength = 26 }.OverCenter()];
    }

    public override bool AutoHide => true;

    public override bool DestroyOnClose => true;

    public static SpeedupProgressTooltip Show(PlayerEntityBehaviour entity, RecipeHostSingle host, Duration speedup)
    {
        var tooltip = entity.ui.AddUI(new SpeedupProgressTooltip(host, speedup), entity.Data.height);
        tooltip.Show(entity).Forget();
        return tooltip;
    }

    public bool Accepts(Vector2 screenPoint) => WorldController.Instance?.CurrentScene is not { WorldToolActive: true };

    /// <summary>Updates the bar when the player has used compost on the same crop again.</summary>
    public void AddSpeedup()
    {
        _count++;
        float before = _bar.Value + _bar.Extra;
        Refresh();
        float after = _bar.Value + _bar.Extra;
        _tween?.Kill();
        _tween = this.Animate(before, after, .3f, grown => _bar.Extra = MathF.Max(grown - _bar.Value, 0), Ease.OutCubic).InRealTime();
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(VornSchedule.EachSecond(Refresh));
        Refresh();
    }

    void Refresh()
    {
        if (_host.IsEmpty || _host.Duration.IsZero)
            return;
        // A speed-up moves the start of the recipe back, so the saved time counts as time that has passed.
        float grown = Math.Clamp((GameTime.time - _host.Start) / _host.Duration, 0, 1);
        float helped = Math.Clamp(_speedup / _host.Duration * _count, 0, grown);
        (_bar.Value, _bar.Extra) = (grown - helped, helped);
        _bar.Text = $"-{(_speedup * _count).GetFormatter().Countdown}";
    }
}
