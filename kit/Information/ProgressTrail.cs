using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A dashed path through several points, such as an event's awards. It shows the player's progress from one of these points to the next.</summary>
/// <remarks>A bright line covers the path from its start up to the progress.</remarks>
public sealed class ProgressTrail : UIComponent
{
    readonly ShapeImage _path = new() { TakesPointers = false };

    /// <summary>The whole path as a bright line. The mask hides it to the right of the progress, so new progress doesn't change the line.</summary>
    readonly ShapeImage _brightLine = new() { TakesPointers = false };
    readonly Panel _mask = new() { With = [new Mask()] };

    readonly ShapeImage _target = (new PlateShape(Tone.Honey.Light, 17) { Rim = (Palette.White, 6), HasShadow = true }).Drawn().Sized(34, 34);

    /// <summary>The path. A single point until <see cref="SetPoints"/> is called.</summary>
    TrailShape _shape = new([default], Done: 0);

    /// <summary>The shares of the path's length at which the progress is 0 and 1.</summary>
    float _start, _end;

    public ProgressTrail(float width, float height)
    {
        Rect.Size = new(width, height);
        _mask.Add(_brightLine.At(0, 0, width, height));
        Children = [_path.In(Anchor.Fill), _mask.At(0, 0, 1, height), _target];
        Target = null;
    }

    /// <summary>The progress between the two points that <see cref="SetPoints"/> defines, from 0 to 1.</summary>
    public float Progress
    {
        get;
        set
        {
            field = value;
            ShowProgress();
        }
    }

    /// <summary>The position of the progress in UI units from the upper left corner, and the direction of the path there in degrees.</summary>
    /// <remarks>The caller can place a picture there, such as a plane that flies along the path.</remarks>
    public (Vector2 Position, float Angle) Place { get; private set; }

    /// <summary>A value of <see cref="Progress"/> that a dot marks on the path, or null for no dot. Must be set again after <see cref="SetPoints"/>.</summary>
    public float? Target
    {
        set
        {
            _target.Object.Active = value != null;
            if (value is not { } progress)
                return;
            var (position, _) = GetPlace(progress);
            _target.Around(position.X, position.Y);
        }
    }

    /// <summary>Changes the path. The value of <see cref="Progress"/> stays the same.</summary>
    /// <param name="points">The points, in UI units from the upper left corner. Each must be to the right of the one before, because of the mask.</param>
    /// <param name="start">The index of the point at which the progress is 0. At the next point, it is 1.</param>
    public void SetPoints(SKPoint[] points, int start)
    {
        _shape = new(points, Done: 0);
        _start = _shape.Until(start);
        _end = _shape.Until(start + 1);
        _path.Shape = _shape;
        _brightLine.Shape = _shape with { Done = 1 };
        ShowProgress();
    }

    void ShowProgress()
    {
        Place = GetPlace(Progress);
        _mask.Rect.Size = new(MathF.Max(Place.Position.X, 1), Rect.Size.Y);
    }

    (Vector2 Position, float Angle) GetPlace(float progress) => _shape.At(float.Lerp(_start, _end, progress));
}
