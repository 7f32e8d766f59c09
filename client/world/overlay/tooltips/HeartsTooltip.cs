using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Hearts over somebody who is happy. Each showing lasts anew.</summary>
public sealed class HeartsTooltip : EntityTooltipBase
{
    static readonly (float X, float Y, float Size)[] Places = [(-58, 34, 66), (6, 78, 92), (66, 26, 58)];

    readonly Image[] _hearts = [.. Places.Select(place => Icons.Image("heart", place.Size))];
    Timer? _timer;

    /// <param name="aside">Where something else hangs over them, the hearts rise beside it.</param>
    public HeartsTooltip(Vector2 aside = default)
    {
        for (int i = 0; i < Places.Length; i++)
            _hearts[i].Rect.Position = aside + new Vector2(Places[i].X, Places[i].Y);
        Children = [.. _hearts.Select(heart => heart.Object)];
    }

    /// <summary>In seconds.</summary>
    public int duration { get; init; } = 5;

    public override Task Show(EntityBehaviour entity)
    {
        _timer?.Stop();
        _timer = Timer.SetTimeout(Close, Duration.Seconds(duration));
        foreach (var heart in _hearts)
            heart.Pop();
        return base.Show(entity);
    }

    protected override void OnEnable()
    {
        for (int i = 0; i < _hearts.Length; i++)
        {
            var heart = _hearts[i];
            heart.Animate(0, 10, .7f + .15f * i, y => heart.Rect.Shift = new(0, y), Ease.InOutSine).Repeat(backAndForth: true);
        }
    }

    protected override void OnDestroy()
    {
        _timer?.Stop();
        base.OnDestroy();
    }
}
