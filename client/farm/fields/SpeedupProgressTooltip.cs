using Corvane.Farm;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Shows how much time compost has saved a crop, and how far the crop has grown. The part of the bar that is due to the compost is green.</summary>
/// <remarks>While an <see cref="IWorldTool"/> is active, presses pass through the tooltip, so that they reach the crops.</remarks>
public sealed class SpeedupProgressTooltip : ClickableEntityTooltip, IPointerFilter
{
    readonly RecipeHostSingle _crop;
    readonly Duration _savedEachTime;
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(260, 40) } };
    Tween? _tween;

    /// <summary>How many times the player has used compost on the crop since the tooltip opened.</summary>
    int _count = 1;

    SpeedupProgressTooltip(RecipeHostSingle crop, Duration savedEachTime)
    {
        _crop = crop;
        _savedEachTime = savedEachTime;
        Children = [new Bubble(_bar) { TailLength = 26 }.OverCenter()];
    }

    public override bool AutoHide => true;

    public override bool DestroyOnClose => true;

    /// <summary>Opens the tooltip above a field when the player has used compost there.</summary>
    public static SpeedupProgressTooltip Show(PlayerEntityBehaviour entity, RecipeHostSingle crop, Duration savedEachTime)
    {
        var tooltip = entity.ui.AddUI(new SpeedupProgressTooltip(crop, savedEachTime), entity.Data.height);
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
        // If the bar is refreshed meanwhile, this still determines its length, because tweens run later in each frame.
        _tween = this.Animate(before, after, .3f, length => _bar.Extra = MathF.Max(length - _bar.Value, 0), Ease.OutCubic).InRealTime();
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(VornSchedule.EachSecond(Refresh));
        Refresh();
    }

    void Refresh()
    {
        // The player may have harvested the crop.
        if (_crop.IsEmpty || _crop.Duration.IsZero)
            return;
        var saved = _savedEachTime * _count;
        // A speed-up moves the start of the recipe back, so the saved time counts as time that has passed.
        float grown = Math.Clamp((GameTime.time - _crop.Start) / _crop.Duration, 0, 1);
        float helped = Math.Clamp(saved / _crop.Duration, 0, grown);
        _bar.Value = grown - helped;
        _bar.Extra = helped;
        _bar.Text = $"-{saved.GetFormatter().Countdown}";
    }
}
