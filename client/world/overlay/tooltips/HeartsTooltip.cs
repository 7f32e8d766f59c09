using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Hearts that rise from a happy character. Each call of <see cref="Show"/> restarts the <see cref="duration"/>.</summary>
public sealed class HeartsTooltip : EntityTooltipBase
{
    /// <summary>The time in which one heart rises and fades out, in seconds.</summary>
    const float RiseTime = 1.9f;

    /// <summary>How far the hearts sway to each side, in UI units.</summary>
    const float Sway = 9;

    /// <summary>The highest position of each heart, and its size.</summary>
    static readonly (Vector2 Top, float Size)[] Hearts = [(new(-12, 150), 62), (new(26, 190), 86), (new(66, 130), 54)];

    readonly Image[] _hearts = [.. Hearts.Select(heart => Icons.Image("heart", heart.Size))];
    readonly Vector2 _aside;
    Timer? _timer;

    /// <param name="aside">An offset for the hearts, if something else is above the character.</param>
    public HeartsTooltip(Vector2 aside = default)
    {
        _aside = aside;
        Children = [.. _hearts.Select(heart => heart.Object)];
        Own(() => _timer?.Stop());
    }

    /// <summary>The time until the tooltip closes, in seconds.</summary>
    public int duration { get; init; } = 5;

    public override Task Show(EntityBehaviour entity)
    {
        Timer.SetTimeout(ref _timer, Close, Timestamp.Now + Duration.Seconds(duration));
        return base.Show(entity);
    }

    protected override void OnEnable()
    {
        var rising = this.Animate(0, 1, RiseTime, Rise, Ease.Linear).Repeat();
        OwnWhileEnabled(rising.Kill);
    }

    /// <param name="time">The progress of the animation, from 0 to 1.</param>
    void Rise(float time)
    {
        for (int i = 0; i < _hearts.Length; i++)
        {
            float progress = (time + i / (float)_hearts.Length) % 1;
            var heart = _hearts[i];
            heart.Rect.Position = _aside * (.55f + .45f * Ease.OutQuad.At(progress))
                + Hearts[i].Top * progress
                + new Vector2(Sway * MathF.Sin(progress * 8 + i), 0);
            heart.Object.Scale = new(MathF.Min(1, .2f + 2.2f * progress));
            heart.Color = Color.White.Fade(MathF.Min(1, MathF.Min(8 * progress, 3.5f - 3.5f * progress)));
        }
    }
}
