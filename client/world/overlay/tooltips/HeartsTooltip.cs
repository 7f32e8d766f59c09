using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Hearts that rise from a happy character, one after another. Each call of <see cref="Show"/> restarts the <see cref="duration"/>.</summary>
public sealed class HeartsTooltip : EntityTooltipBase
{
    /// <summary>The time in which one heart rises and fades out, in seconds.</summary>
    const float RiseTime = 1.9f;

    /// <summary>The hearts, and how far each of them rises from the point above the character at which all begin, in UI units.</summary>
    readonly (Image Image, Vector2 Path)[] _hearts =
        [(Icons.Image("heart", 62), new(-12, 150)), (Icons.Image("heart", 86), new(26, 190)), (Icons.Image("heart", 54), new(66, 130))];
    readonly Vector2 _aside;
    Timer? _timer;

    /// <param name="aside">An offset for the hearts in UI units, if something else is above the character.</param>
    public HeartsTooltip(Vector2 aside = default)
    {
        _aside = aside;
        Children = [.. _hearts.Select(heart => heart.Image)];
        Own(() => _timer?.Stop());
    }

    /// <summary>The time until the tooltip closes, in seconds.</summary>
    public int duration { get; init; } = 5;

    public override Task Show(EntityBehaviour entity)
    {
        Timer.SetTimeout(ref _timer, Close, Timestamp.Now + Duration.Seconds(duration));
        return base.Show(entity);
    }

    protected override void OnEnable() => OwnWhileEnabled(this.Animate(0, 1, RiseTime, MoveHearts, Ease.Linear).Repeat().Kill);

    /// <param name="time">The progress of the first heart, from 0 to 1. The others follow at equal intervals.</param>
    void MoveHearts(float time)
    {
        for (int i = 0; i < _hearts.Length; i++)
        {
            var (image, path) = _hearts[i];
            float progress = (time + i / (float)_hearts.Length) % 1;
            var aside = _aside * float.Lerp(.55f, 1, Ease.OutQuad.At(progress));
            var sway = new Vector2(9 * MathF.Sin(progress * 8 + i), 0);
            image.Rect.Position = aside + path * progress + sway;
            float growth = .2f + 2.2f * progress, fadeIn = 8 * progress, fadeOut = 3.5f * (1 - progress);
            image.Object.Scale = new(MathF.Min(1, growth));
            image.Color = Color.White.Fade(MathF.Min(1, MathF.Min(fadeIn, fadeOut)));
        }
    }
}
